import { Alert } from 'react-native'

export type AlertButton = {
  text: string
  style?: 'default' | 'cancel' | 'destructive'
  onPress?: () => void
}

/** Colours of the browser's dialog; the phone's own looks as the system wants it. */
export type AlertColors = Record<
  'card' | 'foreground' | 'mutedForeground' | 'border' | 'primary' | 'destructive' | 'overlay',
  string
>

export function showAlert(
  title: string,
  message: string | undefined,
  buttons: AlertButton[],
  _colors: AlertColors,
) {
  const leave = buttons.find((button) => button.style === 'cancel')
  // The system's back gesture answers like the cancel button, or like the only one.
  Alert.alert(title, message, buttons, {
    cancelable: !!leave || buttons.length === 1,
    onDismiss: () => (leave ?? buttons[0])?.onPress?.(),
  })
}
