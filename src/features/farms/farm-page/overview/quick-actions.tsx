/*
 * Shows four shortcut buttons for a farm: two call their callbacks directly, and two switch to
 * another tab of the page. The component holds no state and checks no permission; OverviewTab
 * includes it only if the user can manage the farm.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { Colors, HUES } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'

type QuickActionsProps = {
  onEditFarm: () => void
  onAddProject: () => void
  onSwitchTab: (id: string) => void
}

export function QuickActions({ onEditFarm, onAddProject, onSwitchTab }: QuickActionsProps) {
  // Each tuple is label, icon, colour and action, in that order. The label is also the React key
  // and the accessibility label, so it must be unique. The strings given to onSwitchTab are tab
  // ids and must match those that the page knows.
  const actions: [label: string, icon: IconName, color: string, act: () => void][] = [
    ['تعديل المزرعة', 'edit-2', Colors.light.primary, onEditFarm],
    ['إضافة مشروع', 'plus-circle', HUES.green, onAddProject],
    ['برنامج شهري', 'clipboard', HUES.amber, () => onSwitchTab('care_program')],
    ['التقارير', 'file-text', HUES.pink, () => onSwitchTab('reports')],
  ]
  return (
    <View style={styles.block}>
      <Text weight="bold" size={15} accessibilityRole="header">
        إجراءات سريعة
      </Text>
      <View style={styles.row}>
        {actions.map(([label, icon, color, act]) => (
          <Pressable
            key={label}
            accessibilityRole="button"
            accessibilityLabel={label}
            onPress={act}
            style={({ pressed }) => [styles.action, pressed && styles.pressed]}
          >
            <Icon name={icon} size={20} color={color} />
            <Text size={12} weight="semibold" color={color} style={styles.label}>
              {label}
            </Text>
          </Pressable>
        ))}
      </View>
    </View>
  )
}

/**
 * Buttons start at a width of 70 and grow to share the row; when they don't fit, `flexWrap` moves
 * some to the next line, where they stretch again.
 */
const styles = StyleSheet.create({
  block: { gap: 8 },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  action: {
    flexGrow: 1,
    flexBasis: 70,
    alignItems: 'center',
    gap: 6,
    paddingVertical: 12,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderColor: Colors.light.border,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.card,
  },
  pressed: { opacity: 0.6 },
  label: { textAlign: 'center' },
})
