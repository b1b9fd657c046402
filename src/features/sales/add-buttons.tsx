import { Pressable, StyleSheet } from 'react-native'
import { Colors, HUES } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { type SalesTab, SOURCES } from './sales-entries'

const BUTTONS = [
  { kind: 'crm', label: 'فرصة جديدة', icon: 'trending-up' },
  { kind: 'manual', label: 'تسجيل مبيعة يدوية', icon: 'dollar-sign' },
] as const

/** The free space at the end of a list, so that the buttons cover no card. */
export const ROOM_FOR_BUTTONS = 80

type AddButtonsProps = { tab: SalesTab; onAdd: (kind: 'crm' | 'manual') => void }

/** The buttons for new records, each only on the tabs that list what it adds. */
export const AddButtons = ({ tab, onAdd }: AddButtonsProps) => (
  <Row gap={12} style={styles.corner}>
    {BUTTONS.filter(({ kind }) => tab === 'all' || tab === kind).map(({ kind, label, icon }) => (
      <Pressable
        key={kind}
        accessibilityRole="button"
        accessibilityLabel={label}
        onPress={() => onAdd(kind)}
        style={({ pressed }) => [
          styles.button,
          { backgroundColor: SOURCES[kind].color, opacity: pressed ? 0.75 : 1 },
        ]}
      >
        <Icon name="plus" size={14} color={HUES.white} />
        <Icon name={icon} size={22} color={HUES.white} />
      </Pressable>
    ))}
  </Row>
)

const styles = StyleSheet.create({
  corner: { position: 'absolute', end: 16, bottom: 32 },
  button: {
    width: 56,
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 28,
    ...Colors.shadow.md,
  },
})
