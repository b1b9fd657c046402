import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { platformAlert } from '@/ui/dialogs'
import { DirectSellButton } from './direct-sell-button'

jest.mock('@/lib/data-changes')
jest.mock('@/ui/dialogs')

const stockOf = (currentStock: number) => (
  <DirectSellButton
    target={{ farmId: 'f1', projectId: 'p1', inventoryId: 's1', stockUnit: 'كجم', currentStock }}
  />
)

test('an open sale follows what a colleague sells from the same stock', async () => {
  await render(stockOf(500))
  await fireEvent.press(screen.getByRole('button'))
  await screen.rerender(stockOf(100))
  await fireEvent.changeText(screen.getByLabelText('السعر للوحدة ($)'), '2')
  await fireEvent.press(screen.getByRole('button', { name: 'تأكيد البيع' }))
  await waitFor(() =>
    expect(jest.mocked(platformAlert).mock.lastCall?.[1]).toBe(
      'الكمية (500) أكبر من المخزون المتاح (100)',
    ),
  )
})
