import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { z } from 'zod'
import { apiGetFast } from '@/lib/api'
import { CodeEntry } from './code-entry'
import { RecordForm } from './record-form'

jest.mock('@/lib/api', () => ({ apiGetFast: jest.fn() }))
jest.mock('@/lib/offline/store', () => ({}))
jest.mock('@/lib/uploads', () => ({}))
jest.mock('@/platform/kept-photos', () => ({}))
jest.mock('@/platform/alert', () => ({ showAlert: () => {} }))
jest.mock('@/platform/haptics', () => ({ lightTap: () => {} }))

const refused = { error: 'الرمز مستخدم من قبل', refused: true }
const lost = { error: 'لم يصل رد الخادم' }

test.each([
  ['is replaced once it is taken', [refused], undefined, '2'],
  ['stays once its record may be stored', [lost, refused], undefined, '1'],
  ['stays when somebody typed it', [refused], 'A7', 'A7'],
])('a proposed number %s', async (_, answers, typed, expected) => {
  jest.mocked(apiGetFast).mockResolvedValue({ code: '1' })
  const save = jest.fn()
  await render(
    <RecordForm
      visible
      title="فرع"
      onClose={() => {}}
      schema={z.object({ code: z.string() })}
      empty={{ code: '' }}
      save={save}
    >
      <CodeEntry name="code" label="الرمز" path="/next-code" />
    </RecordForm>,
  )
  const field = () => screen.getByLabelText(/الرمز/)
  await waitFor(() => expect(field()).toHaveProp('value', '1'))
  if (typed) await fireEvent.changeText(field(), typed)
  jest.mocked(apiGetFast).mockResolvedValue({ code: '2' })
  for (const answer of answers) {
    save.mockResolvedValueOnce(answer)
    await fireEvent.press(screen.getByRole('button', { name: 'حفظ' }))
  }
  await waitFor(() => expect(field()).toHaveProp('value', expected))
  expect(save).toHaveBeenCalledTimes(answers.length)
})
