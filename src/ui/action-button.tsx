import { StyleSheet } from 'react-native'
import { Button, type ButtonProps } from './button'
import { Icon, type IconName } from './icon'

/** A small button in the colour of what it does; it shares its line with the others. */
export function ActionButton({
  icon,
  color = 'primary',
  ...button
}: Omit<ButtonProps, 'icon'> & { icon?: IconName }) {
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
