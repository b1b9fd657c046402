/*
 * Draws a notice whose stored type picks its fill, icon and message colour from one table.
 */
import { StyleSheet, View } from 'react-native'
import { Colors, type ColorName } from '../colors'
import { Icon, type IconName } from '../icon'
import { Text } from '../text'
import { BLOCK_SPACE } from './block-parts'
import type { BlockProps } from './stored-fields'

const { primaryLight, warning, successLight, destructive, border } = Colors.light

type Look = { fill: string; icon?: IconName; message?: ColorName }

/**
 * The error fill appends two hex digits of opacity to the colour: 1f is 31 of 255, about 12%. This
 * works only while destructive is written as a six-digit hex colour.
 */
const looks = new Map<string, Look>([
  ['info', { fill: primaryLight, icon: 'info' }],
  // The usual muted text can't be read on this colour.
  ['warning', { fill: warning, icon: 'alert-triangle', message: 'foreground' }],
  ['success', { fill: successLight, icon: 'check-circle' }],
  ['error', { fill: `${destructive}1f`, icon: 'x-circle' }],
])
/**
 * For a type that the table doesn't know: the fill of "info", but no icon.
 */
const defaultLook: Look = { fill: primaryLight }

export function NoticeSection({ title, content }: BlockProps) {
  const message = content.shownText('message')
  // A missing type and an unknown one differ: an empty string becomes "info" and gets its icon,
  // while "other" finds no entry and falls to the default look.
  const look = looks.get(content.text('type') || 'info') ?? defaultLook
  return (
    <View style={[styles.box, { backgroundColor: look.fill }]}>
      {look.icon && <Icon name={look.icon} size={18} />}
      <View style={styles.texts}>
        {title !== '' && <Text weight="semibold">{title}</Text>}
        {message !== '' && (
          <Text size={13} color={look.message ?? 'mutedForeground'}>
            {message}
          </Text>
        )}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    gap: 10,
    padding: 10,
    borderWidth: 1,
    borderColor: border,
    borderRadius: Colors.radius,
    marginBottom: BLOCK_SPACE,
  },
  texts: { flex: 1, gap: 2 },
})
