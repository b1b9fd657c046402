/*
 * Tests the equipment section of a farm as a reader without edit rights sees it. The list comes
 * from a mock and the edit form is left out, while the rows, the total and the detail sheet are
 * real.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { FarmEquipmentSection } from './farm-equipment-section'

const mockRead = jest.fn()
jest.mock('./farm-equipment', () => ({
  ...jest.requireActual('./farm-equipment'),
  useFarmEquipment: () => mockRead(),
}))
jest.mock('./equipment-form', () => ({ EquipmentFormModal: () => null }))

/**
 * Its status is not in the table and it has no price, which covers both fallbacks.
 */
const pump = { id: 'pump', name: 'مضخة البئر', status: 'lost', price: null, operator: 'سالم' }
/**
 * The price is a text and the operator differs from the assigned employee, whose name is the one
 * expected on the row.
 */
const tractor = {
  id: 'tractor',
  name: 'جرار',
  status: 'in_use',
  price: '98000.50',
  operator: 'سالم',
  assigned_employee_name: 'حسن',
}
const show = (rows: unknown[]) => {
  mockRead.mockReturnValue({ rows, error: null })
  return render(<FarmEquipmentSection farmId="f1" currency="SAR" canEdit={false} />)
}

test('each piece of equipment shows its status, person and price, and opens', async () => {
  // Of the prices null, '98000.50' and 0, the last two count, so the total is labelled 2 beside 3
  // pieces.
  await show([pump, tractor, { ...tractor, id: 'spare', price: 0 }])
  screen.getByText('معدات المزرعة (3)')
  screen.getByText('مجموع قيمة المعدات (2)')
  screen.getByRole('button', { name: 'مضخة البئر، lost، سالم' })
  await fireEvent.press(
    screen.getByRole('button', { name: 'جرار، قيد الاستخدام، حسن، 98,000.5 ر.س' }),
  )
  screen.getByLabelText('السعر / التكلفة: 98,000.5 ر.س')
  expect(screen.queryByText('حذف المعدة')).toBeNull()
})

test('without prices there is no total, and without equipment no card', async () => {
  await show([pump])
  expect(screen.queryByText(/^مجموع/)).toBeNull()
  await show([])
  expect(screen.queryByText(/^معدات/)).toBeNull()
})
