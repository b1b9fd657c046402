/*
 * Checks how a stored configuration is completed from the defaults, and what pages and the editor
 * then get out of it. Most expected numbers follow from the lengths of the built-in lists, so
 * adding or hiding a default tab changes them.
 */
import type { FarmTabEntry } from './default-farm-tabs'
import { editedTabs } from './editor-lists'
import {
  DEFAULT_FARM_PAGE_CONFIG,
  getOverviewBlocksForRole,
  getTabsForRole,
  mergeConfigWithDefaults,
} from './farm-page-config'
import { DEFAULT_OVERVIEW_BLOCKS, type OverviewBlockEntry } from './overview-blocks'

const ids = (list: readonly { id: string }[]) => list.map(({ id }) => id)

/**
 * The label and icon differ from the built-in ones, which shows that stored values win.
 * `livestock` isn't among the staff defaults at all and must survive too.
 */
const files: FarmTabEntry = { id: 'files', label: 'الصور', icon: 'image', visible: true }
const livestock: FarmTabEntry = { id: 'livestock', label: 'القطيع', icon: 'heart', visible: true }

test('stored choices are kept, and newer tabs follow them', () => {
  // The cast stands in for stored data that lacks `visible`, which the type forbids.
  const reports = { id: 'reports', label: 'التقارير', icon: 'file-text' } as FarmTabEntry
  const config = mergeConfigWithDefaults({ manage: { staff: [files, livestock, reports] } })

  expect(config.manage.staff.slice(0, 2)).toEqual([files, livestock])
  // An entry without `visible` is hidden.
  expect(ids(getTabsForRole(config, 'manage', false))).not.toContain('reports')
  // Three stored entries, plus the 16 of 18 defaults whose ids aren't stored: `files` and
  // `reports` are.
  expect(ids(config.manage.staff)).toHaveLength(19)
  // Nothing is stored for this type, so its defaults apply: 19 entries, with `daily` hidden.
  expect(getTabsForRole(config, 'establish', false)).toHaveLength(18)
})

test.each([undefined, null, {}])(
  'without a stored configuration (%p) the built-in one is used',
  (stored) => {
    const config = mergeConfigWithDefaults(stored)
    // `toBe` demands the very same object, not an equal copy.
    expect(config).toBe(DEFAULT_FARM_PAGE_CONFIG)
    const counts = (['manage', 'establish'] as const).map((type) => [
      getTabsForRole(config, type, false).length,
      getTabsForRole(config, type, true).length,
    ])
    // Rows are farm types, columns are staff and investor. `phases` adds one for an establishing
    // farm, but for staff the hidden `daily` takes one away.
    expect(counts).toEqual([
      [18, 7],
      [18, 8],
    ])
  },
)

test('the editor offers the tabs that a list lacks, switched off', () => {
  const offered = editedTabs(DEFAULT_FARM_PAGE_CONFIG.manage.staff)
  // The 18 staff defaults lack only `livestock` among the offered tabs. The investor list lacks
  // none and stays at 13.
  expect(offered).toHaveLength(19)
  expect(offered.at(-1)).toMatchObject({ id: 'livestock', visible: false })
  expect(editedTabs(DEFAULT_FARM_PAGE_CONFIG.manage.investor)).toHaveLength(13)
})

describe('the overview always has its places for content sections', () => {
  const block = (id: string, visible = true): OverviewBlockEntry => ({
    id,
    label: id,
    type: 'native',
    visible,
  })
  // Without a top place, one goes in right after `identity_card`, or at index 3 if there is no
  // such card. A shorter list gets it at the end. Stored places keep their order, even bottom
  // before top.
  test.each<[OverviewBlockEntry[] | undefined, string[]]>([
    [undefined, ids(DEFAULT_OVERVIEW_BLOCKS)],
    [[], ['sections_top', 'sections_bottom']],
    [['a', 'b'].map((id) => block(id)), ['a', 'b', 'sections_top', 'sections_bottom']],
    [
      ['a', 'b', 'c', 'd'].map((id) => block(id)),
      ['a', 'b', 'c', 'sections_top', 'd', 'sections_bottom'],
    ],
    [
      ['a', 'identity_card', 'b'].map((id) => block(id)),
      ['a', 'identity_card', 'sections_top', 'b', 'sections_bottom'],
    ],
    [
      [block('sections_bottom', false), block('sections_top', false)],
      ['sections_bottom', 'sections_top'],
    ],
  ])('%#', (staff_blocks, expected) => {
    const config = mergeConfigWithDefaults({ manage: { staff_blocks } })
    const blocks = getOverviewBlocksForRole(config, 'manage', false)
    expect(ids(blocks)).toEqual(expected)
    // Also covers the last case, where both places were stored as hidden.
    expect(
      blocks.filter(({ id }) => id.startsWith('sections_')).every((slot) => slot.visible),
    ).toBe(true)
  })
})
