/*
 * Checks the order of dialogs with `Alert.alert` replaced by a spy. Nothing really opens, so the
 * test answers a dialog by calling the handlers it was given.
 */
import { Alert, AppState } from 'react-native'
import { platformAlert, platformConfirm } from './dialogs'

test('dialogs open one after another; back cancels a question, but not a choice without a cancel button', () => {
  AppState.currentState = 'active'
  const shown = jest.spyOn(Alert, 'alert').mockImplementation(() => {})
  const dialog = (index: number) => {
    const [title, , buttons, options] = shown.mock.calls[index]!
    return { title, buttons: buttons!, options: options! }
  }
  const remove = jest.fn()
  const open = jest.fn()
  platformConfirm('حذف', 'متأكد؟', remove, 'حذف', true)
  platformAlert('المصدر', undefined, [{ text: 'الكاميرا', onPress: open }, { text: 'المعرض' }])
  platformAlert('تم')
  // Three dialogs were asked for, but the second and third wait for an answer to the first.
  expect(shown).toHaveBeenCalledTimes(1)
  expect(dialog(0).buttons.map(({ text, style }) => [text, style])).toEqual([
    ['إلغاء', 'cancel'],
    ['حذف', 'destructive'],
  ])

  // Dismissing counts as cancelling: the deletion doesn't run, and the next dialog opens.
  dialog(0).options.onDismiss!()
  expect(remove).not.toHaveBeenCalled()
  expect(dialog(1)).toMatchObject({ title: 'المصدر', options: { cancelable: false } })
  dialog(1).buttons[0]!.onPress!()
  expect(open).toHaveBeenCalledTimes(1)
  expect(dialog(2)).toMatchObject({ title: 'تم', options: { cancelable: true } })
})
