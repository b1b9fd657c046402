/*
 * Runs both farm forms against a mocked server, from typing to the request and the messages that
 * follow. The helpers find fields and buttons by their Arabic labels, so a changed label breaks
 * the tests. Each test prepares the server's answers first, then types, presses and looks at what
 * was posted or said.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { PHASES_LATER } from '@/features/establishment'
import { apiGetFast, apiPost, isQueued } from '@/lib/api'
import { RecordsProvider } from '@/lib/records'
import { platformAlert } from '@/ui/sheets/dialogs'
import { EstablishFarmWizard } from './establish-farm-wizard'
import { ManageFarmFlow } from './manage-farm-flow'

jest.mock('@/lib/api')
jest.mock('@/ui/sheets/dialogs')
jest.mock('@/lib/session', () => ({
  useAuth: () => ({ profile: { id: 'u1', branch_id: 'b1' }, role: 'farm_manager' }),
}))

const onClose = jest.fn()
const onSaved = jest.fn()
const post = jest.mocked(apiPost)

const open = async (Flow: typeof ManageFarmFlow) => {
  await render(
    <RecordsProvider>
      <Flow visible onClose={onClose} onSaved={onSaved} />
    </RecordsProvider>,
  )
}
const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text)
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }))
const code = () => screen.getByLabelText('رقم المزرعة').props.value

// Clearing the mocks empties their calls but keeps their implementations, so the next free number
// is set anew for each test.
beforeEach(() => {
  jest.clearAllMocks()
  jest.mocked(apiGetFast).mockResolvedValue({ code: 'FM-007' })
  // Any answer without an `id` counts as waiting on the phone, so `{ id: 'f1' }` is a booked farm.
  jest.mocked(isQueued).mockImplementation((answer) => !(answer as { id?: string }).id)
})

test('the next free number fills an untouched field, and is only a hint beside a typed one', async () => {
  let answer = (_: { code: string }) => {}
  // The promise stays open until the test calls `answer`, so that the user types before the number
  // arrives.
  jest.mocked(apiGetFast).mockReturnValue(new Promise((resolve) => (answer = resolve)))
  await open(ManageFarmFlow)
  await type('رقم المزرعة', 'A-1')
  await act(async () => answer({ code: 'FM-007' }))
  expect(code()).toBe('A-1')
  expect(screen.getByText(/الرقم المتاح التالي: .*FM-007/)).toBeTruthy()
})

test('a managed farm needs its dates, keeps everything when refused, and is sent once per press', async () => {
  await open(ManageFarmFlow)
  await type('اسم المزرعة', 'مزرعة الأمل ')
  // Arabic digits with a thousands separator, which must reach the server as '1250'.
  await type('المساحة الإجمالية (دونم)', '١٬٢٥٠')
  await press('التالي')
  expect(screen.getByText('تاريخ بدء الإدارة مطلوب')).toBeTruthy()
  await type('تاريخ بدء الإدارة، السنة', '2026')
  await type('تاريخ بدء الإدارة، الشهر', '03')
  await press('التالي')
  // Year and month alone are no date yet, so the review must not open.
  expect(screen.queryByText('مراجعة البيانات')).toBeNull()
  await type('تاريخ بدء الإدارة، اليوم', '09')
  await press('التالي')

  post.mockRejectedValueOnce(new Error('رقم المزرعة مستخدم'))
  // After the refusal the next free number is a different one. The field must still keep FM-007
  // and show FM-008 only as a hint.
  jest.mocked(apiGetFast).mockResolvedValue({ code: 'FM-008' })
  await press('حفظ المزرعة')
  expect(platformAlert).toHaveBeenCalledWith('خطأ', 'رقم المزرعة مستخدم')
  await press('السابق')
  expect(code()).toBe('FM-007')
  expect(screen.getByText(/الرقم المتاح التالي: .*FM-008/)).toBeTruthy()
  await press('التالي')

  let answer = (_: unknown) => {}
  post.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  const save = screen.getByRole('button', { name: 'حفظ المزرعة' })
  // Both presses fall into one `act`, so the second comes while the first request is still open.
  await act(async () => {
    save.props.onClick?.()
    save.props.onClick?.()
  })
  // One call was the refused attempt and one is this save; a third would mean that the second
  // press was sent too.
  expect(post).toHaveBeenCalledTimes(2)
  for (const name of ['إغلاق', 'السابق', 'حفظ المزرعة']) {
    expect(screen.getByRole('button', { name })).toBeDisabled()
  }
  await act(async () => answer({ id: 'f1' }))
  expect([onClose, onSaved].map((call) => call.mock.calls.length)).toEqual([1, 1])
  // The full object is compared, so a field added to the request must be added here. Empty fields
  // go as null, and the space after the name is gone.
  expect(post.mock.lastCall?.[1]).toHaveProperty('farm', {
    farm_code: 'FM-007',
    name: 'مزرعة الأمل',
    owner_name: null,
    investor_id: null,
    branch_id: null,
    country: 'المملكة العربية السعودية',
    city: null,
    region: null,
    address: null,
    land_price: null,
    area_total: '1250',
    area_cultivated: null,
    soil_type: null,
    water_source: null,
    has_electricity: false,
    has_roads: false,
    currency: 'USD',
    status: 'under_management',
    flow_type: 'manage',
    establishment_date: null,
    management_start_date: '2026-03-09',
    management_end_date: null,
    management_type: null,
    assigned_engineer_id: null,
    notes: null,
    created_by: 'u1',
  })
})

describe('a farm established with its standard phases', () => {
  const save = async (answer: object) => {
    // The first answer is for the farm itself, and the refusal is for the phases, which are posted
    // second.
    post.mockResolvedValueOnce(answer).mockRejectedValueOnce(new Error('تعذر'))
    await open(EstablishFarmWizard)
    await type('اسم المزرعة', 'مزرعة الوفاء')
    await press('التالي')
    await fireEvent(screen.getByLabelText(/المراحل المعيارية/), 'valueChange', true)
    await press('حفظ المزرعة')
    expect(post.mock.calls[0]?.[1]).toMatchObject({
      farm: { branch_id: 'b1', flow_type: 'establish' },
    })
  }

  test('gets the phases once it is booked; a failure says where to add them', async () => {
    await save({ id: 'f1' })
    expect(apiPost).toHaveBeenCalledWith('/farms/f1/phases/bulk', {
      phases: expect.objectContaining({
        length: 17,
        0: {
          phase_type: 'fencing',
          title: 'سياج المزرعة',
          status: 'pending',
          show_cost_to_investor: false,
        },
      }),
    })
    expect(platformAlert).toHaveBeenCalledWith('تم', 'تم تأسيس المزرعة بنجاح!')
    // The farm stays booked although its phases failed, so the good news and the warning are both
    // expected.
    expect(platformAlert).toHaveBeenCalledWith('تنبيه', expect.stringContaining(PHASES_LATER))
  })

  test('says at once where to add the phases if the farm waits on the phone', async () => {
    await save({ _offlineQueued: true })
    // The path for the phases contains the farm's id, which a farm that is still queued doesn't
    // have, so only the farm is posted.
    expect(post).toHaveBeenCalledTimes(1)
    const [, said] = jest.mocked(platformAlert).mock.lastCall!
    expect(said).toContain(PHASES_LATER)
    expect(said).toContain('لم يصل إلى الخادم بعد')
  })
})
