/** @jest-environment jsdom */
import { showAlert } from './alert.web'

// jsdom knows the element but not how it opens and closes.
HTMLDialogElement.prototype.showModal = function () {
  this.open = true
}
HTMLDialogElement.prototype.close = function () {
  this.open = false
  this.dispatchEvent(new Event('close'))
}

const colors = {
  card: '#fff',
  foreground: '#000',
  mutedForeground: '#666',
  border: '#ccc',
  primary: '#060',
  destructive: '#c00',
  overlay: '#0008',
}
/**
 * A closed dialog is removed from the page, so this lists just those that still show.
 */
const shown = () =>
  [...document.querySelectorAll('dialog')].map((d) => d.getAttribute('aria-label'))
const settle = (ms = 0) => new Promise((resolve) => setTimeout(resolve, ms))

test('alerts show one after the other; Escape cancels only the one that shows', async () => {
  const answers: string[] = []
  const buttons = (question: string) => [
    { text: 'إلغاء', style: 'cancel' as const, onPress: () => answers.push(`${question}: إلغاء`) },
    { text: 'حذف', style: 'destructive' as const, onPress: () => answers.push(`${question}: حذف`) },
  ]
  showAlert('الأول', 'رسالة', buttons('الأول'), colors)
  showAlert('الثاني', undefined, buttons('الثاني'), colors)
  // Each alert opens in a promise callback, so even the first is not there right after the call.
  await settle()
  expect(shown()).toEqual(['الأول'])

  const behind = jest.fn()
  // Stands for a sheet under the dialog that listens for Escape. The key is sent to the body, as
  // if the focus had left the dialog.
  document.addEventListener('keyup', behind)
  document.body.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }))
  await settle()
  expect(behind).not.toHaveBeenCalled()
  expect(shown()).toEqual(['الثاني'])

  document.querySelectorAll<HTMLElement>('dialog button')[1]!.click()
  await settle()
  // The dialog stays, because a second tap may follow.
  expect(shown()).toEqual(['الثاني'])
  // Longer than the 250 ms for which an answered dialog stays.
  await settle(300)
  expect(shown()).toEqual([])
  expect(answers).toEqual(['الأول: إلغاء', 'الثاني: حذف'])
})
