import { Alert, AppState } from 'react-native'
import { dismissButtonOf, type AlertButton } from './alert-buttons'

/** Colours of the browser's dialog; on a phone the system draws it. */
export type AlertColors = Record<
  'card' | 'foreground' | 'mutedForeground' | 'border' | 'primary' | 'destructive' | 'overlay',
  string
>

// Android removes an open dialog when the next one comes, so the next one waits its turn.
const waiting: (() => void)[] = []
let open = false
AppState.addEventListener('change', (state) => {
  // The system may end the activity in the background, and its dialog then never answers.
  if (state === 'background') open = false
})

export function showAlert(
  title: string,
  message: string | undefined,
  buttons: AlertButton[],
  colors: AlertColors,
) {
  if (open) {
    waiting.push(() => showAlert(title, message, buttons, colors))
    return
  }
  open = AppState.currentState === 'active'
  const answer = (button?: AlertButton) => () => {
    open = false
    waiting.shift()?.()
    button?.onPress?.()
  }
  const dismissButton = dismissButtonOf(buttons)
  Alert.alert(
    title,
    message,
    buttons.map((button) => ({ ...button, onPress: answer(button) })),
    { cancelable: !!dismissButton, onDismiss: answer(dismissButton) },
  )
}
