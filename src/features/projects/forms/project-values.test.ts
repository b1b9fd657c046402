/*
 * Checks what the project form sends, both for a new project and for an edit. Typed texts go
 * through the schema and `newProject`, edits through `projectChanges`. The results are compared
 * after a trip through JSON, as they would be in a request.
 */
import { type FarmProject, PROJECT_TYPE_LABELS } from '@/features/farm-records'
import { today } from '@/lib/dates'
import { applyChanges } from '@/lib/own-changes'
import { ADD_PROJECT_TYPE_GROUPS } from './offered-types'
import { emptyProject, newProject, newProjectSchema, projectChanges } from './project-values'

/**
 * The trip through JSON drops keys whose value is undefined. The tests need this, because the code
 * deletes a key by setting it to undefined.
 */
const sent = (body: unknown) => JSON.parse(JSON.stringify(body))

/**
 * What is typed comes last, so it replaces the empty values. `parse` throws on invalid input,
 * before a body is built.
 */
const created = (type: string, typed: Partial<typeof emptyProject>) =>
  sent(newProject(type, newProjectSchema.parse({ ...emptyProject, name: 'جديد', ...typed })))

test('every type on offer is one of the catalogue, once', () => {
  // Two counts are needed: the set finds 101 different types known to the catalogue, and the
  // length shows that there is no other or repeated one. A new type raises both numbers.
  const types = ADD_PROJECT_TYPE_GROUPS.flatMap((group) => group.types.map(({ type }) => type))
  expect(new Set(types.filter((type) => PROJECT_TYPE_LABELS[type])).size).toBe(101)
  expect(types).toHaveLength(101)
})

test('a new herd has as many animals as its groups, and no planting date', () => {
  // Eastern digits and thousands separators are read too: «١٠» and 5 make 15 animals, and the
  // empty `female` becomes 0 ewes.
  const goats = created('goat', { male: '١٠', young: '5', founding_capital: '50,000' })
  expect(goats).toMatchObject({
    quantity: 15,
    founding_capital: 50000,
    data: { sheep: { total_count: 15, rams: 10, ewes: 0, lambs: 5, newborns: [] } },
  })
  expect(goats).not.toHaveProperty('planting_date')
  // With nothing counted the total is 0, which is sent as null.
  expect(created('sheep', {}).quantity).toBeNull()
})

test('other projects send their own quantity and dates, and data only where there is some', () => {
  const bees = created('apiary', { quantity: '50' })
  // An apiary keeps the typed quantity, and its empty `data` is left out.
  expect([bees.quantity, bees.data]).toEqual([50, undefined])
  const fish = created('fish', { fish_type: 'سلمون', quantity: '900' })
  expect(fish).toMatchObject({ quantity: 900, planting_date: null, harvest_date: null })
  expect(fish.data).toEqual({ fish_type: 'سلمون' })
  expect(created('olive', {})).not.toHaveProperty('harvest_date')
})

test('a capacity may be written as in its example, with a unit; words alone are no number', () => {
  // The unit after the digits is cut off first; a text without digits stays as it is and is
  // refused.
  expect(created('pickles', { quantity: '500 كغ/يوم' }).quantity).toBe(500)
  expect(() => created('pickles', { quantity: 'كثير' })).toThrow('اكتب رقماً')
})

describe('an edit', () => {
  const hens = { project_type: 'chicken', status: 'active', quantity: 50 } as FarmProject

  test('without a head count leaves what others enter in `data` meanwhile', () => {
    expect(projectChanges(hens, { notes: 'جديد', livestock_code: null })).toEqual({
      fields: { notes: 'جديد' },
    })
    // Someone else has stored `hens: 60` since this project was loaded. The edit may only remove
    // its own key, the founding capital.
    const project = { ...hens, data: { founding_capital: 9, variety: 'بلدي' } }
    const { fields } = projectChanges(project, { founding_capital: null })
    const stored = { founding_capital: 9, variety: 'بلدي', hens: 60 }
    expect(applyChanges(sent(fields), { data: stored })).toEqual({
      founding_capital: null,
      data: { variety: 'بلدي', hens: 60 },
    })
  })

  test('with a head count is applied to the project as it is stored by then', () => {
    const data = { hens: 50, roosters: 4, founding_capital: 9, head_count: 1, costs: [{}] }
    // Only the hens are counted again. The 4 roosters come from the stored project, so the
    // quantity becomes 60 + 4 = 64 instead of the stored 54.
    const { recount } = projectChanges(hens, { female: 60, founding_capital: null })
    const body = sent(recount!({ ...hens, quantity: 54, data }))
    expect(body).toMatchObject({
      quantity: 64,
      founding_capital: null,
      data: { hens: 60, roosters: 4, costs: [{}] },
    })
    expect(Object.keys(body.data)).not.toContain('founding_capital')
    expect(Object.keys(body.data)).not.toContain('head_count')
  })

  // Completing sets the end date, leaving the completed state clears it, and a change between two
  // running states adds nothing.
  test.each([
    ['active', 'completed', { is_completed: true, end_date: today() }],
    ['completed', 'paused', { is_completed: false, end_date: null }],
    ['active', 'paused', {}],
  ])('from %s to %s also sends %j', (before, status, more) => {
    const { fields } = projectChanges({ ...hens, status: before }, { status })
    expect(fields).toEqual({ status, ...more })
  })
})
