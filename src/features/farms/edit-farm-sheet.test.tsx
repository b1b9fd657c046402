/*
 * Takes the edit sheet through one whole session: filling, a refused entry, a failed save and a
 * successful one. The steps build on each other, since what was typed early must still be there
 * for the last save.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import type { Farm } from '@/features/farm-records'
import { apiPatch } from '@/lib/api'
import { RecordsProvider } from '@/lib/records'
import { platformAlert } from '@/ui/sheets/dialogs'
import { EditFarmSheet } from './edit-farm-sheet'

jest.mock('@/lib/api')
jest.mock('@/ui/sheets/dialogs')
// The sheet gets a fixed signed-in profile, so no real session is needed.
jest.mock('@/lib/session', () => ({ useAuth: () => ({ profile: { id: 'u1' } }) }))

const stored = {
  id: 'f1',
  name: 'مزرعة الأمل',
  city: 'الرياض',
  land_price: 0,
  area_total: '50',
  status: 'active',
  currency: 'SAR',
} as Farm

const onClose = jest.fn()
const sheet = (farm: Farm) => (
  <RecordsProvider>
    <EditFarmSheet farm={farm} flowType="manage" visible onClose={onClose} />
  </RecordsProvider>
)
const field = (label: string) => screen.getByLabelText(label)
const save = () => fireEvent.press(screen.getByRole('button', { name: 'حفظ' }))

test('the sheet is filled once, and sends what was changed in it', async () => {
  await render(sheet(stored))
  // A price of 0 is a value and must show as '0', not as an empty field.
  expect(field('سعر المزرعة / الأرض').props.value).toBe('0')
  // A name of blanks alone must count as missing.
  await fireEvent.changeText(field('اسم المزرعة'), ' ')
  await fireEvent.changeText(field('المدينة'), '')

  // A colleague changed the area meanwhile, and the farm was read again.
  await screen.rerender(sheet({ ...stored, area_total: '80' }))
  await save()
  expect(platformAlert).toHaveBeenLastCalledWith('تنبيه', 'اسم المزرعة مطلوب', expect.anything())
  expect(apiPatch).not.toHaveBeenCalled()

  await fireEvent.changeText(field('اسم المزرعة'), 'مزرعة الرجاء ')
  // The first save fails and the second succeeds, in this order.
  jest.mocked(apiPatch).mockRejectedValueOnce(new Error('تعذر الحفظ')).mockResolvedValueOnce({})
  await save()
  expect(platformAlert).toHaveBeenLastCalledWith('خطأ', 'تعذر الحفظ')
  expect(onClose).not.toHaveBeenCalled()

  // Nothing is typed again: the entries have to survive the failure.
  await save()
  const [path, body] = jest.mocked(apiPatch).mock.lastCall!
  // The name arrives trimmed and the emptied city as null. The area is absent although the farm
  // now says '80' and the sheet was filled with '50', so the colleague's change is not
  // overwritten.
  expect([path, body]).toEqual(['/farms/f1', { name: 'مزرعة الرجاء', city: null }])
  // Counted over all three presses of save, so only the successful one closes the sheet.
  expect(onClose).toHaveBeenCalledTimes(1)
})
