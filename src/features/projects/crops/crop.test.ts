import { shownFigures } from '@/features/farm-records'
import { type Crop, visibleCropMoney } from './crop'

const crop: Crop = {
  costs: [{ category: 'أسمدة', amount: '300' }],
  production_entries: [{ date: '2026-03-01', quantity: '10', unit: 'كجم', price: '50' }],
}
const { costs } = crop

test.each<[string, Crop, object, boolean, object]>([
  ['everything', crop, {}, true, { costs: 300, revenue: 500, net: 200 }],
  ['no harvest', { costs }, {}, true, { costs: 300 }],
  ['no profit', crop, { show_profit_to_investor: false }, true, { costs: 300, revenue: 500 }],
  ['no costs', crop, { show_costs_to_investor: false }, true, { revenue: 500 }],
  [
    'what staff see before the harvest',
    { costs },
    {},
    false,
    { costs: 300, revenue: 0, net: -300 },
  ],
])('an investor who is told %s', (_, told, flags, isCustomer, money) =>
  expect(visibleCropMoney(told, shownFigures(flags, isCustomer), isCustomer)).toEqual(money),
)
