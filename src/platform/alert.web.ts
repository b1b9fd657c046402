/*
 * Shows alerts in the browser with the `dialog` element, one at a time. Each call is chained to
 * the promise in `last`, which resolves when the dialog before it has closed. A tap or Escape only
 * closes the dialog; its close handler then cleans up, lets the next alert come and runs the
 * chosen button's `onPress`. So each button is answered after its dialog has left the page.
 */
import type { AlertColors } from './alert'
import { dismissButtonOf, type AlertButton } from './alert-buttons'

/** An answered dialog stays this long, so that a double tap doesn't reach the page under it. */
const LINGER_MS = 250

/** For the browser's own `dialog`, which lies above everything and blocks the page behind it. */
const styles = `
dialog.tarvio-alert { box-sizing: border-box; width: min(360px, calc(100vw - 48px)); max-height: calc(100vh - 48px); margin: auto; padding: 24px; border: 0; border-radius: 16px; overflow: auto; background: var(--card); color: var(--foreground); font: 15px/1.7 Cairo_400Regular, sans-serif; text-align: start }
dialog.tarvio-alert::backdrop { background: var(--overlay) }
dialog.tarvio-alert.answered, dialog.tarvio-alert.answered::backdrop { opacity: 0; transition: opacity ${LINGER_MS}ms }
.tarvio-alert h2 { margin: 0; font: 18px/1.6 Cairo_700Bold, sans-serif }
.tarvio-alert p { margin: 6px 0 0; color: var(--mutedForeground); white-space: pre-wrap; overflow-wrap: anywhere }
.tarvio-alert div { display: flex; flex-wrap: wrap; gap: 10px; margin-top: 20px }
.tarvio-alert button { flex: 1 1 120px; min-height: 46px; padding: 6px 14px; border: 1px solid var(--primary); border-radius: 10px; background: var(--primary); color: #fff; font: 15px/1.5 Cairo_600SemiBold, sans-serif; cursor: pointer }
.tarvio-alert button.cancel { border-color: var(--border); background: transparent; color: var(--foreground) }
.tarvio-alert button.destructive { border-color: var(--destructive); background: var(--destructive) }
.tarvio-alert button:focus-visible { outline: 2px solid var(--foreground); outline-offset: 2px }
`

/**
 * Resolves when the latest alert has closed. Each call replaces it with a promise that also covers
 * its own dialog, which keeps the order of the calls.
 */
let last = Promise.resolve()

/** Alerts that come at the same time show one after the other. */
export function showAlert(
  title: string,
  message: string | undefined,
  buttons: AlertButton[],
  colors: AlertColors,
) {
  last = last.then(() => showDialog(title, message, buttons, colors))
}

function element<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, text?: string) {
  const made = document.createElement(tag)
  // Set as text, so that markup in a title or message is shown and not interpreted.
  if (text) made.textContent = text
  return made
}

function showDialog(
  title: string,
  message: string | undefined,
  buttons: AlertButton[],
  colors: AlertColors,
) {
  return new Promise<void>((resolve) => {
    const dialog = element('dialog')
    dialog.className = 'tarvio-alert'
    dialog.setAttribute('role', 'alertdialog')
    dialog.setAttribute('aria-label', title)
    // The style rules read these as variables: `card` becomes `--card`. They must keep the names
    // of AlertColors.
    for (const [name, value] of Object.entries(colors)) dialog.style.setProperty(`--${name}`, value)

    const dismissButton = dismissButtonOf(buttons)
    // Stands when the dialog closes without a tap, as with Escape. A tapped button replaces it.
    let answer = dismissButton
    const row = element('div')
    for (const button of buttons) {
      const control = element('button', button.text)
      control.type = 'button'
      control.className = button.style ?? 'default'
      control.onclick = () => {
        answer = button
        // From the first tap on the row takes no more input, so a second tap can't change the
        // answer. The dialog itself stays open and goes on blocking the page until it closes.
        row.inert = true
        dialog.classList.add('answered')
        setTimeout(() => dialog.close(), LINGER_MS)
      }
      row.append(control)
    }
    // The style sheet lives inside the dialog and leaves the page with it.
    dialog.append(element('style', styles), element('h2', title))
    if (message) {
      const words = element('p', message)
      words.id = 'tarvio-alert-message'
      dialog.setAttribute('aria-describedby', words.id)
      dialog.append(words)
    }
    dialog.append(row)

    // Escape goes no further. Otherwise it would also close a sheet under the dialog, even after
    // Tab has moved the focus from the dialog to the page.
    dialog.oncancel = (event) => event.preventDefault()
    const leave = (event: KeyboardEvent) => {
      if (event.key !== 'Escape') return
      event.stopPropagation()
      // Without a dismiss button Escape is still swallowed, but the dialog waits for a tap. After
      // a tap it merely closes sooner, and the tapped answer stays.
      if (dismissButton) dialog.close()
    }
    // Capturing on the window comes before the handlers of the page's elements, wherever the focus
    // is. It has to be removed on closing, or it would go on swallowing Escape.
    window.addEventListener('keyup', leave, true)
    dialog.onclose = () => {
      window.removeEventListener('keyup', leave, true)
      dialog.remove()
      // Resolving before `onPress` means that an error in there can't hold up the next alert. That
      // one still opens after `onPress` has returned, because promise callbacks wait for the
      // running code.
      resolve()
      answer?.onPress?.()
    }
    document.body.append(dialog)
    // The dialog has to be in the document by now, since showModal throws for one that isn't.
    dialog.showModal()
  })
}
