/*
 * Drives a real tab router, overridden by `replacingRouter`, through a chain of actions without
 * rendering anything; each resulting state is the input of the next action.
 */
import { type TabNavigationState, TabRouter } from 'expo-router'
import { replacingRouter } from './replacing-router'

test('a refused screen is replaced: going back leads to the one before it', () => {
  const routeNames = ['dashboard', 'customers', 'sales', 'admin-kpi']
  const options = { routeNames, routeParamList: {}, routeGetIdList: {} }
  const original = TabRouter({ backBehavior: 'fullHistory' })
  // The override is spread last, so that its `getStateForAction` wins over the original one.
  const router = { ...original, ...replacingRouter(original) }

  type State = TabNavigationState<Record<string, object | undefined>>
  const after = (state: State, type: string, name?: string) =>
    router.getStateForAction(state, { type, payload: { name } } as never, options) as State | null
  const shown = (state: State | null) => state && state.routes[state.index]?.name

  const customers = after(router.getInitialState(options), 'JUMP_TO', 'customers')!
  // The history goes from dashboard, customers, admin-kpi to dashboard, customers, dashboard.
  const sentOn = after(after(customers, 'JUMP_TO', 'admin-kpi')!, 'REPLACE', 'dashboard')!
  expect(shown(sentOn)).toBe('dashboard')
  const back = after(sentOn, 'GO_BACK')!
  expect(shown(back)).toBe('customers')
  expect(shown(after(back, 'GO_BACK'))).toBe('dashboard')
})
