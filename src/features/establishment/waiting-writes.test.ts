/*
 * Checks what is shown of a farm while writes still wait. Each test folds its writes over the rows
 * in order, so a later write sees what the earlier ones left.
 */
import type { UnseenWrite } from '@/lib/records'
import type { FarmPhase } from './phases/phases'
import { withWaitingItem, withWaitingPhase } from './waiting-writes'

/**
 * The position in the list becomes the write's id, and `f/phases` becomes `/farms/f/phases`.
 */
const writes = (...made: [method: string, path: string, body?: object][]) =>
  made.map(
    ([method, path, body = {}], id) =>
      ({ id, method, path: `/farms/${path}`, body, queuedAt: 0 }) as UnseenWrite,
  )

test('waiting writes change the phases as the server will', () => {
  const phases = [
    { id: 'a', phase_type: 'roads', title: 'الطرقات', status: 'in_progress', completion_pct: 90 },
    { id: 'b', phase_type: 'custom', title: 'بئر', status: 'pending' },
  ] satisfies FarmPhase[]
  // The roads are there already and must not appear twice. Only the house is added, and the first
  // sync then finds it and sets its cost.
  const bulk = { phases: [{ title: 'الطرقات' }, { phase_type: 'house', title: 'منزل' }] }
  const shown = writes(
    ['PATCH', 'f/phases/a', { completion_pct: 100 }],
    ['DELETE', 'f/phases/b'],
    ['POST', 'f/phases/bulk', bulk],
    ['POST', 'f/phases/sync', { phase_type: 'house', phase_cost: 5 }],
    ['POST', 'f/phases/sync', { phase_type: 'sewage', status: 'completed' }],
    ['POST', 'other/phases', { title: 'غريبة' }],
  ).reduce(withWaitingPhase('f'), phases)
  // The lengths must match too: `b` is gone and the other farm's phase is left out. The sewage
  // phase was sent without a title and takes it from the standard phases.
  expect(shown).toMatchObject([
    { title: 'الطرقات', status: 'completed', waiting: 'change' },
    { title: 'منزل', status: 'pending', phase_cost: 5, waiting: 'creation' },
    { title: 'الصرف الصحي', status: 'completed', waiting: 'creation' },
  ])
})

test('a section that is created twice is shown once, and as waiting', () => {
  const shown = writes(
    ['POST', 'f/infrastructure', { item_type: 'roads', cost: 1 }],
    ['POST', 'f/infrastructure', { item_type: 'roads', cost: 2 }],
  ).reduce(withWaitingItem('f'), [])
  expect(shown).toMatchObject([{ cost: 2, waiting: 'creation' }])
})
