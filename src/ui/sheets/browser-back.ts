/**
 * Going back closes an open sheet or dialog, as on a phone, and the page stays. At `popstate` the
 * browser has already gone back, so this sends it forward again. Import this before the router adds
 * its own listener, which must see neither event.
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
