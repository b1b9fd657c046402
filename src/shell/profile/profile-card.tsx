/*
 * Provides the common frame of the profile's cards: an icon and a label at the top, an optional
 * link beside them and the content below. The cards that can be edited pass a link that opens
 * their editor, and the editors end with the save and cancel buttons from here. Neither component
 * holds state; the callers decide what is shown and when a save is running.
 */
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'

type ProfileCardProps = {
  icon: IconName
  /**
   * Also completes the link's spoken name. The link 'تعديل' on the card 'الاسم الكامل' is read as
   * 'تعديل الاسم الكامل', which tells it apart from the links of other cards.
   */
  label: string
  /** The link at the card's top. */
  action?: { label: string; icon: IconName; onPress: () => void }
  children: ReactNode
}

/** One fact about the person under its label. */
export function ProfileCard({ icon, label, action, children }: ProfileCardProps) {
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Icon name={icon} size={16} color="mutedForeground" />
        <Text size={13} color="mutedForeground" style={styles.label}>
          {label}
        </Text>
        {action && (
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={`${action.label} ${label}`}
            hitSlop={12}
            onPress={action.onPress}
            style={({ pressed }) => [styles.action, pressed && styles.pressed]}
          >
            <Icon name={action.icon} size={14} color="primary" />
            <Text weight="semibold" size={13} color="primary">
              {action.label}
            </Text>
          </Pressable>
        )}
      </View>
      {children}
    </Card>
  )
}

type SaveRowProps = { saving: boolean; onSave: () => void; onCancel: () => void }

/**
 * While `saving` is true the cancel button is disabled, so it cannot close the editor before the
 * result is known.
 */
export function SaveRow({ saving, onSave, onCancel }: SaveRowProps) {
  return (
    <View style={styles.buttons}>
      <Button label="حفظ" size="sm" loading={saving} onPress={onSave} />
      <Button label="إلغاء" size="sm" variant="outline" disabled={saving} onPress={onCancel} />
    </View>
  )
}

/**
 * `label` takes up the free width, which pushes the link to the far end of the row.
 */
const styles = StyleSheet.create({
  card: { gap: 8 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  label: { flex: 1 },
  action: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  pressed: { opacity: 0.6 },
  buttons: { flexDirection: 'row', gap: 8 },
})
