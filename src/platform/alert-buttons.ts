export type AlertButton = {
  text: string
  style?: 'default' | 'cancel' | 'destructive'
  onPress?: () => void
}

/**
 * The button that counts as pressed when somebody closes the dialog: «cancel», or the only one.
 * Without such a button the dialog stays until one is pressed.
 */
export const dismissButtonOf = (buttons: readonly AlertButton[]) =>
  buttons.find((button) => button.style === 'cancel') ??
  (buttons.length === 1 ? buttons[0] : undefined)
