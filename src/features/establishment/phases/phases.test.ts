/*
 * Pins down the rules for costs, progress, completion and missing phases by calling the plain
 * functions directly, without a server or any rendering.
 */
import {
  establishmentProgress,
  type FarmPhase,
  formatPhaseCost,
  missingPhases,
  STANDARD_PHASES,
  withCompletion,
} from './phases'

test('a phase without a cost shows none, instead of 0', () => {
  expect([null, undefined, '', 'لاحقاً'].map(formatPhaseCost)).toEqual([null, null, null, null])
  expect(formatPhaseCost(0)).toBe('٠')
  expect(formatPhaseCost('1500.257')).toBe('١٬٥٠٠٫٢٥٧')
})

// An unknown status counts as 0, so the second case is (100 + 50 + 0) / 3. A stored 0 outweighs
// the status, and 99.5 rounds up to 100.
test.each<[Partial<FarmPhase>[], number]>([
  [[], 0],
  [[{ status: 'completed' }, { status: 'in_progress' }, { status: 'cancelled' }], 50],
  [[{ status: 'completed', completion_pct: 0 }], 0],
  [[{ completion_pct: 100 }, { completion_pct: 99 }], 100],
])('the phases %j are at %i %%', (phases, percent) => {
  expect(establishmentProgress(phases as FarmPhase[])).toBe(percent)
})

// Only part of the result is compared, because a completion also adds the current time.
test.each<[object, object | undefined, object]>([
  [{ status: 'pending' }, undefined, { completion_pct: 0 }],
  [{ status: 'completed' }, { completion_pct: 30 }, { completion_pct: 100 }],
  [{ status: 'in_progress' }, { completion_pct: 80 }, { completion_pct: 80 }],
  [{ status: 'in_progress' }, { completion_pct: 100 }, { completion_pct: 50 }],
  [{ completion_pct: 100 }, { status: 'pending' }, { status: 'completed' }],
])('the change %j turns a phase with %j into one with %j', (change, stored, made) => {
  expect(withCompletion(change, stored)).toMatchObject(made)
})

// The renamed fence counts as missing despite its `phase_type`, while spaces around a title do not
// matter.
test('a standard phase is known by its title alone', () => {
  const [fence, ...others] = STANDARD_PHASES
  const existing = [
    { ...fence, title: 'السور' },
    ...others.map(({ title }) => ({ title: ` ${title} ` })),
    {},
  ]
  expect(missingPhases(STANDARD_PHASES, existing)).toEqual([fence])
})
