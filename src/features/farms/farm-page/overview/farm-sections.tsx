/*
 * Draws the custom content sections of a farm and, for those who may manage them, a dashed button
 * that opens the manager. What appears depends on three things: whether there are sections,
 * whether they are still loading, and whether onManage was given. ManageEntry is exported because
 * the overview page also uses it as a block of its own.
 */
import { Pressable, StyleSheet } from 'react-native'
import type { ContentSection } from '@/lib/sections/content-section'
import { Colors } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { SectionRenderer } from '@/ui/sections/section-renderer'
import { Text } from '@/ui/text'

type FarmSectionsProps = {
  sections: ContentSection[]
  loading: boolean
  /** Opens the content manager; only for those who may use it. */
  onManage?: () => void
}

export function FarmSections({ sections, loading, onManage }: FarmSectionsProps) {
  // `loading` matters only while the list is empty, so sections already at hand stay on screen
  // during a reload. The spinner comes before the button, so a manager isn't invited to add
  // sections before the list is known.
  if (sections.length === 0) {
    if (loading) return <LoadingSpinner size="small" fullScreen={false} />
    return onManage ? (
      <ManageEntry label="إضافة أقسام مخصصة لهذه المزرعة" icon="plus" onPress={onManage} />
    ) : null
  }
  // SectionRenderer gets the sections in the order received; nothing is sorted or filtered here,
  // so the caller must remove hidden ones first.
  return (
    <>
      {sections.map((section) => (
        <SectionRenderer key={section.id} section={section} />
      ))}
      {onManage ? (
        <ManageEntry label="إدارة وترتيب أقسام هذه المزرعة" icon="sliders" onPress={onManage} />
      ) : null}
    </>
  )
}

type ManageEntryProps = { label: string; icon: IconName; onPress: () => void }

/**
 * The label is both the visible text and the accessibility label, so the two can't drift apart.
 */
export function ManageEntry({ label, icon, onPress }: ManageEntryProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={onPress}
      style={({ pressed }) => [styles.entry, pressed && styles.pressed]}
    >
      <Icon name={icon} size={16} color="primary" />
      <Text weight="semibold" size={13} color="primary" style={styles.label}>
        {label}
      </Text>
    </Pressable>
  )
}

/**
 * The label may shrink, so a long text wraps beside the icon instead of pushing past the border.
 */
const styles = StyleSheet.create({
  entry: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 48,
    padding: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: Colors.light.primary,
    borderRadius: Colors.radius,
  },
  pressed: { opacity: 0.6 },
  label: { flexShrink: 1, textAlign: 'center' },
})
