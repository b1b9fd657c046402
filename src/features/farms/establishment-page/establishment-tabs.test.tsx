/*
 * Pins the exact tabs, in their order, that five roles get on the establishment page, with the
 * expected ids written as one string split at the spaces.
 */
import { establishmentTabs } from './establishment-tabs'

test.each([
  ['client', 'overview farm_details investor projects finance'],
  ['engineer', 'overview farm_details employees investor infra_items projects'],
  ['employee', 'overview farm_details employees investor infra_items projects'],
  ['farm_manager', 'overview farm_details employees investor infra_items projects finance'],
  ['sales_agent', 'overview farm_details employees investor infra_items projects finance'],
])('%s gets the tabs %s', (role, tabs) => {
  expect(establishmentTabs(role).map(({ id }) => id)).toEqual(tabs.split(' '))
})
