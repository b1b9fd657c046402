/*
 * Checks which sums of a crop visibleCropMoney gives to investors and to staff, depending on the
 * farm's flags and on whether the harvests were sent.
 */
import { shownFigures } from '@/features/farm-records'
import { type Crop, visibleCropMoney } from './crop'

/**
 * Costs are 300 and revenue is 10 × 50 = 500, which leaves a net of 200.
 */
const crop: Crop = {
  costs: [{ category: 'أسمدة', amount: '300' }],
  production_entries: [{ date: '2026-03-01', quantity: '10', unit: 'كجم', price: '50' }],
}
const { costs } = crop

// toEqual ignores keys that are undefined, so a hidden figure is simply absent from the expected
// object.
test.each<[string, Crop, object, boolean, object]>([
  ['an investor', crop, {}, true, { costs: 300, revenue: 500, net: 200 }],
  ['an investor without the harvest', { costs }, {}, true, { costs: 300 }],
  [
    'an investor without the profit',
    crop,
    { show_profit_to_investor: false },
    true,
    { costs: 300, revenue: 500 },
  ],
  [
    'an investor without the costs',
    crop,
    { show_costs_to_investor: false },
    true,
    { revenue: 500 },
  ],
  ['staff before the harvest', { costs }, {}, false, { costs: 300, revenue: 0, net: -300 }],
])('the money of a crop that is shown to %s', (_, data, flags, isCustomer, money) =>
  expect(visibleCropMoney(data, shownFigures(flags, isCustomer), isCustomer)).toEqual(money),
)
