/*
 * Renders the dashboard widgets with small portfolios and checks what an investor reads and can
 * press. Each case states only the fields it is about, and the rest come from the empty portfolio.
 * The router is mocked, so a press is checked by the path it pushes.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { router } from 'expo-router'
import { INVESTOR_DASHBOARD_EMPTY, type InvestorDashboard } from './investor-dashboard'
import { InvestorDashboardWidgets } from './investor-dashboard-widgets'

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }))

/**
 * A second call in the same test renders anew, and `screen` then looks at the latest render.
 */
const show = (data: Partial<InvestorDashboard>, error?: string) =>
  render(
    <InvestorDashboardWidgets
      data={{ ...INVESTOR_DASHBOARD_EMPTY, ...data }}
      isLoading={false}
      error={error}
    />,
  )

test('a portfolio that could not be loaded is not called empty', async () => {
  await show({})
  expect(screen.getByText('لا توجد مزارع مرتبطة')).toBeOnTheScreen()
  await show({}, 'لا يوجد اتصال بالإنترنت')
  expect(screen.queryByText('لا توجد مزارع مرتبطة')).toBeNull()
})

test('a loss shows its sign, a hidden net has no tile, and the counts open the farms', async () => {
  await show({ totalFarms: 2, totalCosts: 1500, netProfit: -1500 })
  expect(screen.getByLabelText(/^صافي الربح: .*-\$1,500/)).toBeOnTheScreen()
  await show({ totalFarms: 2, totalCosts: 1500, netProfit: null })
  expect(screen.queryByText('صافي الربح')).toBeNull()
  await fireEvent.press(screen.getByRole('button', { name: 'مزرعة: 2' }))
  expect(router.push).toHaveBeenCalledWith('/(app)/investor-farms')
})

// Areas 6 and 2 give 6/8 and 2/8, so 75% and 25%. With areas 6 and 0 the expected shares follow
// the counts 1 and 4 instead: 1/5 and 4/5, so 20% and 80%.
test.each([
  [
    [6, 2],
    ['75%', '25%'],
  ],
  [
    [6, 0],
    ['20%', '80%'],
  ],
])('project types with the areas %j share the ring as %j', async (areas, shares) => {
  const projectTypeDistribution = areas.map((area, place) => ({
    type: `kind ${place}`,
    label: `نوع ${place}`,
    color: '#16a34a',
    count: [1, 4][place]!,
    area,
  }))
  await show({ totalFarms: 1, totalProjects: 5, projectTypeDistribution })
  for (const share of shares) expect(screen.getByText(share)).toBeOnTheScreen()
})
