/*
 * Shows a bottom sheet on which the user picks how to add a farm, by founding a new one or by
 * registering one that already runs. It keeps no state: the parent decides whether it is visible
 * and what each choice opens. Each choice is drawn by `Way`, and pressing it closes the sheet
 * before the parent's handler runs.
 */
import { Pressable, StyleSheet, View } from 'react-native'
import { BottomSheet } from '@/ui/sheets/bottom-sheet'
import { Button } from '@/ui/button'
import { Colors, HUES } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'

type AddFarmBottomSheetProps = {
  visible: boolean
  onClose: () => void
  onEstablish: () => void
  onManage: () => void
}

/** Offers the two ways of adding a farm. */
export function AddFarmBottomSheet({
  visible,
  onClose,
  onEstablish,
  onManage,
}: AddFarmBottomSheetProps) {
  // Builds the handler for one choice. Closing comes first, so the parent is told to hide this
  // sheet before it is told to show the form. The cancel button calls `onClose` alone, so nothing
  // opens after it.
  const choose = (open: () => void) => () => {
    onClose()
    open()
  }
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title="إضافة مزرعة"
      subtitle="اختر نوع العملية للمزرعة"
      footer={<Button label="إلغاء" variant="outline" onPress={onClose} />}
    >
      <Way
        icon="plus-square"
        tone="primary"
        title="تأسيس مزرعة"
        description="إنشاء مزرعة جديدة من الصفر مع تحديد المشاريع والبنية التحتية"
        onPress={choose(onEstablish)}
      />
      <Way
        icon="settings"
        tone="accent"
        title="إدارة مزرعة قائمة"
        description="إضافة مزرعة موجودة مسبقًا تحت إدارة الشركة مع تسجيل مشاريعها الحالية"
        onPress={choose(onManage)}
      />
    </BottomSheet>
  )
}

type WayProps = {
  /**
   * The name of the tone also picks the pale background, as `primary` leads to `primaryLight`. A
   * further tone needs both colours in the palette.
   */
  icon: IconName
  tone: 'primary' | 'accent'
  title: string
  description: string
  onPress: () => void
}

/**
 * The whole card is one button. A screen reader gets the title as its name and the description as
 * its hint.
 */
function Way({ icon, tone, title, description, onPress }: WayProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      accessibilityHint={description}
      onPress={onPress}
      style={({ pressed }) => [
        styles.way,
        { backgroundColor: Colors.light[`${tone}Light`], opacity: pressed ? 0.75 : 1 },
      ]}
    >
      <View style={[styles.tile, { backgroundColor: Colors.light[tone] }]}>
        <Icon name={icon} size={24} color={HUES.white} />
      </View>
      <View style={styles.words}>
        <Text weight="bold" size={16} color={tone}>
          {title}
        </Text>
        <Text size={13} color="mutedForeground">
          {description}
        </Text>
      </View>
      <Icon name="chevron-left" color={tone} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  way: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 14, borderRadius: 14 },
  tile: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
  },
  words: { flex: 1, gap: 2 },
})
