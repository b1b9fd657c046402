/*
 * Tests the pure functions behind the checklist: storing field values in notes, choosing the
 * details of a phase, computing progress and syncing a saved section into its phase. Many cases
 * revolve around pumps and filters, the two sections that share one phase. Items and phases are
 * partial objects cast to their types, holding just the fields that the tested functions read.
 */
import {
  openItemsOfCompletedPhases,
  infraProgress,
  type InfrastructureItem,
  parseInfraFields,
  phaseDetails,
  phaseSync,
  serializeInfraFields,
} from './infra-items'
import type { FarmPhase } from '../phases/phases'

/**
 * Cost and notes default to null, meaning "not entered", so a case names them only when they
 * matter.
 */
const item = (
  item_type: string,
  status: string,
  cost: number | null = null,
  notes: string | null = null,
) => ({ item_type, status, cost, notes }) as InfrastructureItem

test('field values are stored as marked JSON, and other notes contain none', () => {
  const notes = serializeInfraFields({ length: '120', gates_count: '٢' })
  expect(notes).toBe('{"__structured":true,"fields":{"length":"120","gates_count":"٢"}}')
  expect(parseInfraFields(notes)).toEqual({ length: '120', gates_count: '٢' })
  // These fail at different points: text that isn't JSON, JSON without an object, an object
  // without the marker, and a marked one whose fields are a string.
  for (const other of [
    null,
    '',
    'نص',
    'null',
    '7',
    '{"fields":{"a":"1"}}',
    '{"__structured":true,"fields":"x"}',
  ])
    expect(parseInfraFields(other)).toEqual({})
})

test('the phase of pumps and filters shows its own details, or else those of the pumps', () => {
  // The empty size must not appear among the details, so the expected lists below hold the count
  // alone.
  const count = (count: string) => serializeInfraFields({ count, size_inches: '' })
  const items = [
    item('pumps', 'pending', null, count('3')),
    item('filters', 'pending', null, count('9')),
  ]
  const shown = (notes: string | null) =>
    phaseDetails({ phase_type: 'pumps_filters', notes } as FarmPhase, items)
  // The phase has no notes, and no item has the type "pumps_filters", so the look-up falls through
  // to the first section of the phase. That is the pumps with 3, not the filters with 9.
  expect(shown(null)).toEqual([{ label: 'العدد', value: '3' }])
  expect(shown(count('5'))).toEqual([{ label: 'العدد', value: '5' }])
})

test('an item with the status "installed" counts as 75 %', () => {
  const statuses = ['completed', 'installed', 'in_progress', 'pending']
  // (100 + 75 + 50 + 0) / 4 is 56.25, which is rounded to 56.
  expect(infraProgress(statuses.map((status) => item('roads', status)))).toBe(56)
})

test('sections are listed if they were entered and are open although their phase is completed', () => {
  const phases = [
    { phase_type: 'pumps_filters', status: 'completed' },
    { phase_type: 'roads', status: 'in_progress', completion_pct: 99 },
    { phase_type: 'custom', status: 'completed' },
  ] as FarmPhase[]
  // Both belong to the completed shared phase, and "installed" still counts as open. Of the
  // others, roads has a phase that is not completed, even at 99 %, and tanks has no phase here.
  const open = [item('pumps', 'pending'), item('filters', 'installed')]
  const others = [item('roads', 'pending'), item('tanks', 'pending')]
  expect(openItemsOfCompletedPhases([...open, ...others], phases)).toEqual(open)
  expect(openItemsOfCompletedPhases([item('pumps', 'completed')], phases)).toEqual([])
})

describe('what a saved section changes in its phase', () => {
  const phases = [
    { phase_type: 'roads', status: 'in_progress', completion_pct: 80 },
    { phase_type: 'tanks', status: 'in_progress', completion_pct: null },
    { phase_type: 'pumps_filters', status: 'pending', completion_pct: 0 },
  ] as FarmPhase[]
  // The percentages that a status brings along when the phase has none of its own for it.
  const begun = { status: 'in_progress', completion_pct: 50 }
  const completed = { status: 'completed', completion_pct: 100 }
  const pumps = item('pumps', 'completed', 0.1, 'pumps')

  test('the status of a phase changes only if that of its section did', () => {
    // The phase is in progress at 80 %. Without a step it keeps both values; with one it takes the
    // section's "pending", and 80 is dropped because it belonged to the former status. The cost of
    // 0 is synced either way, since only null counts as not entered.
    const sync = (isStep: boolean) =>
      phaseSync({ saved: item('roads', 'pending', 0), isStep, items: [], phases })
    expect(sync(false)).toMatchObject({ status: 'in_progress', completion_pct: 80, phase_cost: 0 })
    expect(sync(true)).toMatchObject({ status: 'pending', completion_pct: 0, phase_cost: 0 })
  })

  // Each row holds a name, the items stored before, the saved item and the expected changes. In
  // the row with open filters the sum must be exactly 0.3, which adding 0.1 and 0.2 as
  // floating-point numbers misses without rounding.
  test.each<[string, InfrastructureItem[], InfrastructureItem, object]>([
    [
      'a phase that has the status keeps its percentage',
      [],
      item('roads', 'in_progress', 7, 'gravel'),
      { status: 'in_progress', completion_pct: 80, phase_cost: 7, notes: 'gravel' },
    ],
    [
      'a phase without a percentage gets that of the status',
      [],
      item('tanks', 'in_progress'),
      begun,
    ],
    [
      'a status that phases lack counts as pending',
      [],
      item('house', 'installed'),
      { status: 'pending', completion_pct: 0 },
    ],
    [
      'completed pumps complete the shared phase if no filters were entered',
      [],
      pumps,
      { ...completed, phase_cost: 0.1, notes: 'pumps' },
    ],
    [
      'open filters reopen the shared phase, and add their cost',
      [pumps],
      item('filters', 'pending', 0.2, 'filters'),
      { ...begun, phase_cost: 0.3, notes: 'pumps' },
    ],
    [
      'the shared phase never gets the details of the filters',
      [],
      item('filters', 'completed', null, 'filters'),
      completed,
    ],
  ])('%s', (_, items, saved, given) => {
    const sync = phaseSync({ saved, isStep: true, items, phases })
    // Compares the whole object, so a row that lists no cost or notes also checks that none are
    // sent; a phase would otherwise have its own values overwritten.
    expect(sync).toEqual({ infra_key: saved.item_type, phase_type: expect.any(String), ...given })
  })
})
