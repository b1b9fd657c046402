/*
 * Presets the shared `Button` as small and outlined, and draws its icon in the button's own
 * colour.
 */
import { StyleSheet } from 'react-native'
import { Button, type ButtonProps } from './button'
import { Icon, type IconName } from './icon'

/** A small outlined button. Several of them share a line. */
export function ActionButton({
  icon,
  color = 'primary',
  ...button
}: Omit<ButtonProps, 'icon'> & { icon?: IconName }) {
  // The caller's props come last, so a `style` passed in replaces the one here entirely.
  return (
    <Button
      variant="outline"
      size="sm"
      color={color}
      icon={icon && <Icon name={icon} size={15} color={color} />}
      style={styles.button}
      {...button}
    />
  )
}

const styles = StyleSheet.create({ button: { flexGrow: 1, minHeight: 44 } })
