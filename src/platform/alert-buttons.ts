export type AlertButton = {
  text: string
  style?: 'default' | 'cancel' | 'destructive'
  onPress?: () => void
}

/** What leaving without an answer means: to cancel, or to take note. Real choices have none. */
export const wayOut = (buttons: readonly AlertButton[]) =>
  buttons.find((button) => button.style === 'cancel') ??
  (buttons.length === 1 ? buttons[0] : undefined)
