/*
 * Checks how a scope (a page, perhaps a farm and a flow) becomes the keys that are asked for, and
 * how the sections that come back are picked and ordered. The tables at the end check what the
 * editor says about a single key: its note and its label.
 */
import type { ContentSection } from './content-section'
import {
  arrangeSections,
  getPageLabel,
  type SectionScope,
  sectionsPath,
  sectionAudienceNote,
} from './page-keys'

const farm: SectionScope = { page: 'farm_overview', farmId: 'f1' }
/**
 * A farm's own keys cover both flows, whatever `farmFlowType` says.
 */
const ofFarm = ['farm_overview_f1', 'farm_overview_establish_f1', 'farm_overview_manage_f1']

test('one request asks for every key of a scope', () => {
  // The flow adds a key for all farms only together with `includeGlobal`; the last case has
  // neither that nor a farm, so `farms` stands alone.
  const cases: [SectionScope, string[]][] = [
    [
      { ...farm, includeGlobal: true, farmFlowType: 'manage' },
      ['farm_overview', 'farm_overview_manage', ...ofFarm],
    ],
    [{ ...farm, includeGlobal: true }, ['farm_overview', ...ofFarm]],
    [farm, ofFarm],
    [
      { page: 'farms', includeGlobal: true, farmFlowType: 'establish' },
      ['farms', 'farms_establish'],
    ],
    [{ page: 'farms', farmFlowType: 'establish' }, ['farms']],
  ]
  for (const [scope, keys] of cases) {
    // The keys travel as one query value, so the commas between them are encoded as `%2C`.
    expect(sectionsPath(scope)).toBe(`/sections?page=${keys.join('%2C')}`)
  }
  expect(sectionsPath({})).toBe('/sections')
})

test('with `includeGlobal` the sections of all farms come first, each once; otherwise the order stays', () => {
  const received = [
    ['own', 'farm_overview_f1'],
    ['own with flow', 'farm_overview_manage_f1'],
    ['all', 'farm_overview'],
    ['stray', 'farms'],
    ['flow', 'farm_overview_manage'],
    ['all', 'farm_overview'],
  ].map(([id, page_target]) => ({ id, page_target }) as ContentSection)
  const order = (scope: SectionScope) => arrangeSections(received, scope).map(({ id }) => id)

  // `stray` falls out because its page is not among the scope's keys.
  expect(order({ ...farm, includeGlobal: true, farmFlowType: 'manage' })).toEqual([
    'all',
    'flow',
    'own',
    'own with flow',
  ])
  // Without `includeGlobal` nothing is sorted or picked by page, so `stray` stays, but the
  // repeated `all` still appears once.
  expect(order(farm)).toEqual(['own', 'own with flow', 'all', 'stray', 'flow'])
})

test.each([
  ['investor', undefined],
  ['investor_farms', 'هذه الصفحة'],
  ['farm_livestock_manage', 'هذه الصفحة'],
  ['farm_files_establish', undefined],
  ['farm_files_establish_f1', 'لمزرعة واحدة'],
  ['farm_finance_manage', 'لنوع واحد'],
  ['farm_overview_f1', undefined],
  ['farm_investor_manage_f1', 'موظفو الشركة وحدهم'],
  ['unknown', 'هذه الصفحة'],
])('the editor says whether a screen shows %s', (key, said) => {
  // A row with `undefined` expects no note at all; the others need only contain the given words.
  expect(sectionAudienceNote(key)).toEqual(said && expect.stringContaining(said))
})

test.each([
  ['investor_farms', 'عميل ← مزارعي'],
  ['farm_overview_establish', 'الرئيسية (تأسيس)'],
  ['farm_overview_manage_f1', 'الرئيسية (مزرعة واحدة)'],
  ['farm_files_f1', 'الملفات (مزرعة واحدة)'],
])('the label of the key %s', (key, label) => {
  expect(getPageLabel(key)).toBe(label)
})
