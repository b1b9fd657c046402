// Gestures need no root view in the browser.
export { View as GestureRoot } from 'react-native'

/**
 * Going back closes what is open above the page, as on a phone, and the page stays. The browser has
 * already gone by the time that it tells, so it is sent forward again. This has to listen before
 * the router does, which must hear of neither.
 */
let returning = false

window.addEventListener('popstate', (event) => {
  const isCovered = document.querySelector('[aria-modal="true"], dialog[open]') !== null
  if (!returning && !isCovered) return
  event.stopImmediatePropagation()
  returning = !returning
  if (!returning) return
  window.history.forward()
  // Sheets and dialogs close, or refuse to, as they do for this key.
  document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }))
})
