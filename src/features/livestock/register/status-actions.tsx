import { ActivityIndicator } from 'react-native'
import { INKS } from './inks'
import { ActionBtn } from './pieces'

export type StatusActionsProps = {
  isBusy: boolean
  onSell: () => void
  onClose: (status: 'dead' | 'culled') => void
}

/** The three ways in which an animal or a birth leaves its herd. */
export const StatusActions = ({ isBusy, onSell, onClose }: StatusActionsProps) =>
  isBusy ? (
    <ActivityIndicator size="small" color={INKS.grey} />
  ) : (
    <>
      <ActionBtn label="بيع" color={INKS.amber} onPress={onSell} />
      <ActionBtn label="نفق" color={INKS.red} onPress={() => onClose('dead')} />
      <ActionBtn label="ذبح" color={INKS.purple} onPress={() => onClose('culled')} />
    </>
  )
