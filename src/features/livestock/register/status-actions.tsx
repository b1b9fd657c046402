import { ActivityIndicator } from 'react-native'
import { HUES } from '@/ui/colors'
import { ActionBtn } from './action-btn'

export type StatusActionsProps = {
  isBusy: boolean
  onSell: () => void
  onDeath: (status: 'dead' | 'culled') => void
}

/** Marking an animal as dead doesn't change the size of its herd; a death in the daily log does. */
export const HERD_COUNT_HINT = 'عدد القطيع لا يتغيّر من هنا، بل بتسجيل «النفوق» في السجل اليومي.'

/** The buttons that mark an animal or a birth as sold, dead or slaughtered. */
export const StatusActions = ({ isBusy, onSell, onDeath }: StatusActionsProps) =>
  isBusy ? (
    <ActivityIndicator size="small" color={HUES.grey} />
  ) : (
    <>
      <ActionBtn label="بيع" color={HUES.amber} onPress={onSell} />
      <ActionBtn label="نفق" color={HUES.red} onPress={() => onDeath('dead')} />
      <ActionBtn label="ذبح" color={HUES.purple} onPress={() => onDeath('culled')} />
    </>
  )
