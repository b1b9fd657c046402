/*
 * Checks that an open sale survives changes to the stock it sells from. Each case renders a stock,
 * opens its sale, types a price, rerenders with newer stock and confirms. The refusal message then
 * proves both halves at once: it contains the old amount and the new stock.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { platformAlert } from '@/ui/sheets/dialogs'
import { DirectSales, DirectSellButton } from './direct-sell-button'
import { sellTargetOf } from './stock'
import type { ProjectInventory } from './stock-rows'

jest.mock('@/lib/async/data-changes')
// Replaces the dialogs, so the alert's text can be read from the mock's last call.
jest.mock('@/ui/sheets/dialogs')

/**
 * One stock of 500 with the given fields replaced; farm, project and unit stay the same unless a
 * case overrides them.
 */
const stockOf = (row: Partial<ProjectInventory>) => {
  const place = { id: 's1', farm_id: 'f1', project_id: 'p1', stock_unit: 'كجم' }
  const rows = [{ ...place, current_stock: 500, ...row }]
  return (
    <DirectSales stock={rows}>
      {rows.map((each) => (
        <DirectSellButton key={each.id} target={sellTargetOf(each)} />
      ))}
    </DirectSales>
  )
}

test.each<[string, Partial<ProjectInventory>, Partial<ProjectInventory>]>([
  ['a colleague sells from the same stock', {}, { current_stock: 100 }],
  [
    'the server gives the stock an id',
    { id: 'expected-p1-0', isExpected: true },
    { id: 's2', current_stock: 100 },
  ],
  ['a colleague sells all of it', {}, { current_stock: 0 }],
])('an open sale keeps what was typed, and follows its stock when %s', async (_, before, after) => {
  await render(stockOf(before))
  await fireEvent.press(screen.getByRole('button'))
  await fireEvent.changeText(screen.getByLabelText('السعر للوحدة ($)'), '2')
  await screen.rerender(stockOf(after))
  // The amount of 500 was never typed: it comes from the stock at opening. Against 100 it is too
  // much, so the alert must name 500 and 100.
  await fireEvent.press(screen.getByRole('button', { name: 'تأكيد البيع' }))
  await waitFor(() =>
    expect(jest.mocked(platformAlert).mock.lastCall?.[1]).toBe(
      `الكمية (500) أكبر من المخزون المتاح (${after.current_stock})`,
    ),
  )
})
