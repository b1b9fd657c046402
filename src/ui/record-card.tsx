import type { ReactNode } from 'react'
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { isOnServer, type Waiting } from '@/lib/records'
import { Badge } from './badge'
import { Card } from './card'
import { QUIET_INK } from './colors'
import { Icon, type IconName } from './icon'
import { IconButton } from './icon-button'
import { Text } from './text'

type RecordCardProps = Waiting<{
  /** Names a card with many controls for a screen reader. */
  label?: string
  style?: StyleProp<ViewStyle>
  badges?: ReactNode
  /** Shown opposite the badges, as the date is; unlike `actions`, even while a new record waits. */
  aside?: ReactNode
  /** What can be done with the record without opening it. */
  actions?: ReactNode
  /** Buttons at the bottom of the card, such as the next steps of the record's status. */
  footer?: ReactNode
  onPress?: () => void
  children: ReactNode
}>

/** A record in a list. Until the server has it, it can't be opened or changed. */
export function RecordCard({
  label,
  style,
  waiting,
  badges,
  aside,
  actions,
  footer,
  onPress,
  children,
}: RecordCardProps) {
  const isNew = !isOnServer({ waiting })
  const hasHeader = !!(badges || aside || actions || waiting)
  const body = [styles.body, !hasHeader && styles.alone]
  const state = (
    <>
      {badges}
      {waiting ? <WaitingBadge /> : null}
    </>
  )
  return (
    <Card padding={0} role={label ? 'group' : undefined} aria-label={label} style={style}>
      {hasHeader ? (
        <View style={styles.header}>
          {isNew || !onPress ? (
            <View style={styles.badges}>{state}</View>
          ) : (
            // A tap beside the badges opens the record too. Keyboards and screen readers use the
            // button below.
            <Pressable accessible={false} tabIndex={-1} onPress={onPress} style={styles.badges}>
              {state}
            </Pressable>
          )}
          {aside}
          {isNew ? null : actions}
        </View>
      ) : null}
      {isNew || !onPress ? (
        <View style={body}>{children}</View>
      ) : (
        <Pressable
          accessibilityRole="button"
          onPress={onPress}
          style={({ pressed }) => [body, pressed && styles.pressed]}
        >
          {children}
        </Pressable>
      )}
      {footer && !isNew ? <View style={styles.body}>{footer}</View> : null}
    </Card>
  )
}

export const WaitingBadge = () => <Badge size="sm" label="بانتظار المزامنة" variant="info" />

type EditAndArchiveProps = { name: string; onEdit: () => void; onArchive: () => void }

/** The two actions that most cards offer to a manager. */
export const EditAndArchive = ({ name, onEdit, onArchive }: EditAndArchiveProps) => (
  <>
    <IconButton icon="edit-2" size={18} label={`تعديل ${name}`} onPress={onEdit} />
    <IconButton
      icon="archive"
      size={18}
      color="danger"
      label={`أرشفة ${name}`}
      onPress={onArchive}
    />
  </>
)

type EditAndDeleteProps = { name: string; onEdit: () => void; onDelete: () => void }

/** For a record that is not archived but deleted for good. */
export const EditAndDelete = ({ name, onEdit, onDelete }: EditAndDeleteProps) => (
  <>
    <IconButton icon="edit-2" size={18} label={`تعديل ${name}`} onPress={onEdit} />
    <IconButton icon="trash-2" size={18} color="danger" label={`حذف ${name}`} onPress={onDelete} />
  </>
)

type CardTitleProps = { title: string; note?: string | null; noteColor?: string }

/** A record's name, with its code or another short word under it. */
export const CardTitle = ({ title, note, noteColor = QUIET_INK }: CardTitleProps) => (
  <View>
    <Text weight="bold" size={16}>
      {title}
    </Text>
    {note ? (
      <Text size={12} color={noteColor}>
        {note}
      </Text>
    ) : null}
  </View>
)

export type Fact = { icon?: IconName; text: string | null | undefined | false; color?: string }

/** Short facts side by side; one without a text is left out. */
export function Facts({ facts, size = 13 }: { facts: readonly Fact[]; size?: number }) {
  const known = facts.filter(({ text }) => text)
  if (known.length === 0) return null
  return (
    <View style={styles.facts}>
      {known.map(({ icon, text, color = QUIET_INK }, index) => (
        <View key={index} style={styles.fact}>
          {icon ? <Icon name={icon} size={size + 1} color={color} /> : null}
          <Text size={size} color={color} style={styles.factText}>
            {text}
          </Text>
        </View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 44,
    paddingHorizontal: 16,
    paddingTop: 4,
  },
  badges: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignSelf: 'stretch',
    alignContent: 'center',
    gap: 6,
    paddingVertical: 6,
  },
  body: { gap: 10, paddingHorizontal: 16, paddingBottom: 14 },
  alone: { paddingTop: 14 },
  pressed: { opacity: 0.6 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 4 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 5, maxWidth: '100%' },
  factText: { flexShrink: 1 },
})
