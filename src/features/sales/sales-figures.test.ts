/*
 * Checks the sales figures, the grouping of entries, overdue follow-ups and the notes of manual
 * sales, with the clock held at one moment. Small builders make records with few fields, and the
 * first three tests share lists of them. Times are written as local ones and stored as UTC text,
 * so the limits of months are tested in the device's own time zone.
 */
import {
  isOverdue,
  MANUAL_SALE,
  readSaleNotes,
  type SalesOpportunity,
  writeSaleNotes,
} from './opportunity'
import { entriesByTab, recentEntries } from './sales-entries'
import { computeSalesFigures, type SalesContractRow, type SalesOfferRow } from './sales-figures'

/** A local time of the device, as the server sends it. */
const at = (local: string) => new Date(local).toISOString()
/**
 * The first two are an hour apart, around New Year. In a zone ahead of UTC the January one can
 * have a December date in its UTC text, so a month cut from that text would be wrong.
 */
const [JANUARY, DECEMBER, LONG_AGO] = ['2027-01-01T00:30', '2026-12-31T23:30', '2026-01-15T12:00']

beforeEach(() => jest.useFakeTimers({ now: new Date('2027-01-10T01:00') }))
afterEach(() => jest.useRealTimers())

const deal = (status: string, value: string | null, when: string, type = 'استشارة') =>
  ({
    id: `${status} ${value}`,
    request_type: type,
    status,
    estimated_value: value,
    created_at: at(when),
  }) satisfies SalesOpportunity
const offer = (status: string, total: number, when: string) =>
  ({ id: `${status} ${total}`, status, total, created_at: at(when) }) as SalesOfferRow
const contract = (status: string, currency: string | null, paid_amount?: number) =>
  ({ id: `${status} ${currency}`, status, currency, paid_amount }) as SalesContractRow

const opportunities = [
  deal('won', '100.10', JANUARY),
  deal('won', '300', DECEMBER),
  deal('lost', '5000', JANUARY),
  deal('on_hold', '70', JANUARY),
  deal('new', null, JANUARY),
  deal('new', '199.70', JANUARY, MANUAL_SALE),
]
const offers = [
  offer('paid', 400.2, JANUARY),
  offer('paid', 500, DECEMBER),
  offer('paid', 1000, LONG_AGO),
  offer('accepted', 9000, JANUARY),
  offer('sent', 20, JANUARY),
  offer('under_review', 30, DECEMBER),
]
const contracts = [
  contract('cancelled', 'SAR', 50_000),
  contract('active', null, 10),
  contract('active', 'USD', 5.125),
  contract('draft', 'JOD'),
]

test('sales figures are right in January, when last month belongs to another year', () => {
  // January is 100.10 + 199.70 + 400.20 = 700 and December is 300 + 500 = 800. The trend is -100 /
  // 800 = -12.5%, rounded to -12, and the 87.5% reached becomes 88. The contract without a
  // currency joins USD: 10 + 5.125.
  expect(computeSalesFigures({ opportunities, offers, contracts })).toEqual({
    thisMonthRevenue: 700,
    lastMonthRevenue: 800,
    totalRevenue: 2500,
    monthTrend: -12,
    reached: 88,
    openCrm: 2,
    closedCrm: 3,
    wonRate: 67,
    crmPipeline: 70,
    pendingOffers: 2,
    pendingOffersValue: 50,
    contractsActive: 2,
    contractRevenueByCcy: [
      { code: 'SAR', paid: 50_000 },
      { code: 'USD', paid: 15.125 },
    ],
    records: 16,
  })
})

test('an empty list gives figures of 0, and one that could not be read gives none', () => {
  expect(computeSalesFigures({ opportunities: [], offers: [], contracts: [] })).toMatchObject({
    monthTrend: 0,
    wonRate: 0,
    records: 0,
  })
  // Without `offers` the CRM and contract figures remain, but revenue needs two of the lists and
  // `records` needs three.
  const { openCrm, contractsActive, thisMonthRevenue, pendingOffers, records } =
    computeSalesFigures({ opportunities, contracts })
  expect([openCrm, contractsActive]).toEqual([2, 2])
  expect([thisMonthRevenue, pendingOffers, records]).toEqual([undefined, undefined, undefined])
})

test('entries are listed by kind, and the recent ones by date; empty stock is left out', () => {
  const stock = ['0.00', -2].map((current_stock) => ({
    id: String(current_stock),
    farm_id: '',
    project_id: '',
    current_stock,
  }))
  const newest = offer('draft', 1, '2027-01-09T10:00')
  // The reversed slice puts the manual sale first, so the expected order can only come from
  // grouping by kind.
  const lists = { opportunities: opportunities.slice(3).reverse(), contracts, offers: [newest] }
  const { all, warehouse } = entriesByTab(lists, stock)
  expect(all.map(({ kind }) => kind).join()).toMatch(/^crm,crm,manual,(contract,){4}offer$/)
  // The contracts have no creation date and drop out. The last three share one time and keep their
  // order from `all`.
  expect(recentEntries(all).map(({ kind }) => kind)).toEqual(['offer', 'crm', 'crm', 'manual'])
  expect(warehouse.map(({ data }) => data.current_stock)).toEqual([-2])
})

// A follow-up that is due today is not late yet.
test.each([
  ['new', '2027-01-09', true],
  ['new', '2027-01-10', false],
  ['won', '2027-01-09', false],
])('%s with a follow-up on %s is overdue: %s', (status, next_followup, expected) =>
  expect(isOverdue({ ...deal(status, null, JANUARY), next_followup })).toBe(expected),
)

// A leading service type is split off at the first dash. Text without one gets a default type,
// which is not written back, so the text survives the round trip.
test.each([
  [null, 'زراعة مزرعة', null],
  ['شتلات — دفعة أولى', 'زراعة مزرعة', 'شتلات — دفعة أولى'],
  ['استشارة', 'استشارة', null],
  ['استشارة هاتفية', 'زراعة مزرعة', 'استشارة هاتفية'],
  ['استشارة — تربة — مياه', 'استشارة', 'تربة — مياه'],
])(
  'the notes «%s» of a manual sale are taken apart and put together again unchanged',
  (text, service_type, notes) => {
    expect(readSaleNotes(text)).toEqual({ service_type, notes })
    expect(writeSaleNotes({ service_type, notes })).toBe(text)
  },
)
