/*
 * Tests the log tab of the equipment sheet: which buttons each kind of person gets, and how a
 * fault report is sent. The sheet and its forms are real; the post, the log's rows, the session
 * and the dialogs are replaced, so the tests read the outcome from the alerts and the posted
 * request.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { platformAlert } from '@/ui/sheets/dialogs'
import { EquipmentDetailModal } from './equipment-sheet'

const mockPost = jest.fn()
jest.mock('@/lib/api', () => ({
  ...jest.requireActual('@/lib/api'),
  // Calls mockPost through a function because jest lifts jest.mock above the constants: mockPost
  // is read when a request is made, not while the module is being set up.
  apiPost: (...request: unknown[]) => mockPost(...request),
}))
jest.mock('@/lib/records', () => ({
  ...jest.requireActual('@/lib/records'),
  useRecordList: () => ({ rows: [] }),
}))
jest.mock('@/lib/session', () => ({ useAuth: () => ({ profile: { full_name: 'حسن' } }) }))
jest.mock('@/lib/async/data-changes')
// Mocked automatically, which lets a test read the calls of platformAlert.
jest.mock('@/ui/sheets/dialogs')

const pump = { id: 'p1', name: 'مضخة', type: 'pump', status: 'in_use', price: null }
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }))

async function openLog(canEdit: boolean, isEmployee: boolean) {
  await render(
    <EquipmentDetailModal
      farmId="f1"
      rows={[pump]}
      openId="p1"
      onClose={() => {}}
      canEdit={canEdit}
      isEmployee={isEmployee}
    />,
  )
  await fireEvent.press(screen.getByRole('tab', { name: 'سجل الصيانة' }))
}

test.each([
  [true, true, ['تعديل المعدة', 'إضافة سجل صيانة']],
  [false, true, ['تبليغ عن عطل']],
  [false, false, []],
])('canEdit %s and isEmployee %s offer %j', async (canEdit, isEmployee, offered) => {
  await openLog(canEdit, isEmployee)
  // Looks for all three buttons each time, so one that is offered without permission fails the
  // test as well as one that is missing.
  const writes = ['تعديل المعدة', 'إضافة سجل صيانة', 'تبليغ عن عطل']
  expect(writes.filter((name) => screen.queryByRole('button', { name }))).toEqual(offered)
})

test('a fault report needs a description, keeps it when it is refused, and is empty again once sent', async () => {
  // Waits for the last alert to have this title and message; further arguments of the alert are
  // ignored.
  const send = async (title: string, message: string) => {
    await press('إرسال البلاغ')
    await waitFor(() =>
      expect(jest.mocked(platformAlert).mock.lastCall?.slice(0, 2)).toEqual([title, message]),
    )
  }
  await openLog(false, true)
  await press('تبليغ عن عطل')
  await fireEvent.changeText(screen.getByLabelText('وصف العطل'), '  ')
  await send('تنبيه', 'يرجى وصف المشكلة')
  expect(mockPost).not.toHaveBeenCalled()

  await fireEvent.changeText(screen.getByLabelText('وصف العطل'), 'لا تدور ')
  // The first post fails and later ones succeed. The second send follows without typing again, so
  // it passes only if the refused text was kept. The space at the end of the text is gone from the
  // request.
  mockPost.mockRejectedValueOnce(new Error('المزرعة مؤرشفة')).mockResolvedValue({})
  await send('خطأ', 'المزرعة مؤرشفة')
  await send('تم', 'تم إرسال البلاغ للمسؤول')
  expect(mockPost).toHaveBeenLastCalledWith('/farms/f1/equipment/p1/maintenance-logs', {
    date: expect.any(String),
    type: 'issue_report',
    description: 'لا تدور',
    reported_by_name: 'حسن',
  })
  await press('تبليغ عن عطل')
  expect(screen.getByLabelText('وصف العطل')).toHaveDisplayValue('')
})
