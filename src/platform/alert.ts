import { Alert, AppState } from 'react-native'
import { wayOut, type AlertButton } from './alert-buttons'

/** Colours of the browser's dialog; the phone's own looks as the system wants it. */
export type AlertColors = Record<
  'card' | 'foreground' | 'mutedForeground' | 'border' | 'primary' | 'destructive' | 'overlay',
  string
>

// Android takes an open dialog away when the next one comes, so the next one waits its turn.
const waiting: (() => void)[] = []
let open = false
AppState.addEventListener('change', (state) => {
  // A dialog whose activity is cleared away in the background never answers.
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
  const out = wayOut(buttons)
  Alert.alert(
    title,
    message,
    buttons.map((button) => ({ ...button, onPress: answer(button) })),
    { cancelable: !!out, onDismiss: answer(out) },
  )
}
