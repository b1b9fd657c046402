import type { ContentSection } from './content-section'

/** The pages that sections can be placed on, in the order in which the editor offers them. */
export const PAGE_TARGET_LABELS = {
  dashboard: 'لوحة القيادة',
  home: 'الصفحة الرئيسية',
  reports: 'التقارير',
  settings: 'الإعدادات',
  notifications: 'الإشعارات',
  farms: 'المزارع',
  employees: 'الموظفون',
  customers: 'العملاء / المستثمرون',
  contracts: 'العقود',
  offers: 'العروض والفواتير',
  assets: 'الأصول والمعدات',
  services: 'الخدمات الزراعية',
  projects: 'المشاريع',
  sales: 'المبيعات والمتابعة',
  branches: 'الفروع',
  admin_kpi: 'مؤشرات الأداء',
  investor: 'بوابة العميل (قديم)',
  investor_farms: 'عميل ← مزارعي',
  investor_requests: 'عميل ← طلباتي',
  investor_assets: 'عميل ← أصولي',
  employee_dashboard: 'موظف ← لوحة الموظف',
  my_tasks: 'موظف ← مهامي',
  my_requests: 'موظف ← طلباتي',
  employee_requests: 'موظف ← طلبات الموظفين',
  calendar: 'موظف ← التقويم',
  farm_overview: 'مزرعة ← الرئيسية',
  farm_projects: 'مزرعة ← المشاريع',
  farm_livestock: 'مزرعة ← الثروة الحيوانية',
  farm_daily: 'مزرعة ← إدخال يومي',
  farm_care: 'مزرعة ← برنامج الرعاية',
  farm_tasks: 'مزرعة ← العناية',
  farm_archive: 'مزرعة ← الأرشيف',
  farm_finance: 'مزرعة ← مالية',
  farm_investor: 'مزرعة ← العميل / المستثمر',
  farm_files: 'مزرعة ← الملفات',
  farm_reports: 'مزرعة ← التقارير',
} as const

export type PageTarget = keyof typeof PAGE_TARGET_LABELS

/** A farm is either in operation or being built up. */
export type FarmType = 'manage' | 'establish'

export const ALL_PAGE_TARGETS = Object.keys(PAGE_TARGET_LABELS) as PageTarget[]

/** How far a page key reaches: its page everywhere, on the farms of one kind, or on one farm. */
export type Reach = 'global' | 'semi_global' | 'farm'

/** The parts of a page key; without `page` if that is unknown. */
export function splitKey(key: string): { page?: PageTarget; reach: Reach; flow?: FarmType } {
  const page =
    ALL_PAGE_TARGETS.find((target) => target === key) ??
    ALL_PAGE_TARGETS.find((target) => key.startsWith(`${target}_`))
  if (!page || page === key) return { page, reach: 'global' }
  const rest = key.slice(page.length + 1)
  return rest === 'manage' || rest === 'establish'
    ? { page, reach: 'semi_global', flow: rest }
    : { page, reach: 'farm' }
}

export const shortPageLabel = (page: PageTarget) => PAGE_TARGET_LABELS[page].replace('مزرعة ← ', '')

const REACH_WORDS = { establish: 'تأسيس', manage: 'إدارة', farm: 'مزرعة واحدة' }

export function getPageLabel(key: string) {
  const { page, reach, flow } = splitKey(key)
  if (!page) return key
  if (reach === 'global') return PAGE_TARGET_LABELS[page]
  return `${shortPageLabel(page)} (${REACH_WORDS[flow ?? 'farm']})`
}

type ReachesOfPages = { [Page in PageTarget]?: Reach[] }

/** The pages that show sections, and with which reach. Add a page when its screen begins to. */
const DRAWN = {
  dashboard: ['global'],
  reports: ['global'],
  settings: ['global'],
  farms: ['global'],
  services: ['global'],
  investor: ['global'],
  farm_overview: ['global', 'semi_global', 'farm'],
  farm_projects: ['global', 'semi_global'],
  farm_daily: ['global', 'semi_global'],
  farm_care: ['global'],
  farm_tasks: ['global'],
  farm_archive: ['global'],
  farm_finance: ['global'],
  farm_investor: ['global', 'semi_global', 'farm'],
  farm_files: ['global', 'semi_global'],
  farm_reports: ['global', 'semi_global'],
} satisfies ReachesOfPages

export type DrawnPage = keyof typeof DRAWN

const UNDRAWN_NOTES: Record<Reach, string> = {
  global: 'هذه الصفحة لا تعرض الأقسام: يُحفظ القسم ولا يراه أحد.',
  semi_global: 'هذا التبويب لا يعرض أقساماً لنوع واحد من المزارع: يُحفظ القسم ولا يراه أحد.',
  farm: 'هذا التبويب لا يعرض أقساماً لمزرعة واحدة: يُحفظ القسم ولا يراه أحد.',
}

/** The tab `farm_investor` is about the investor, but its sections are for the company's staff. */
export const isForStaffAlone = (key: string) => splitKey(key).page === 'farm_investor'

/** The editor's warning where a page's sections are seen by nobody, or by staff alone. */
export function sectionAudienceNote(key: string) {
  const { page, reach } = splitKey(key)
  const drawn: ReachesOfPages = DRAWN
  const reaches = page && drawn[page]
  if (!reaches) return UNDRAWN_NOTES.global
  if (!reaches.includes(reach)) return UNDRAWN_NOTES[reach]
  return isForStaffAlone(key)
    ? 'يقرأ هذا القسم موظفو الشركة وحدهم، ولا يراه العميل / المستثمر.'
    : undefined
}

/** Which sections are read: a page's, those of one farm on it, or with `includeGlobal` both. */
export type SectionScope = {
  page?: string
  farmId?: string
  includeGlobal?: boolean
  farmFlowType?: FarmType
  /** In place of a page: all sections of this subscriber account. */
  subscriptionId?: string
}

/** The key under which a section shows on that page of one farm alone. */
export const buildFarmSectionKey = (page: string, farmId: string, flowType?: FarmType) =>
  flowType ? `${page}_${flowType}_${farmId}` : `${page}_${farmId}`

/**
 * The page keys of a scope in groups, the widest first: the page everywhere, on farms of that type,
 * on this farm. A farm in operation keeps the sections from the time when it was established.
 */
function keyGroups({ page, farmId, includeGlobal, farmFlowType }: SectionScope): string[][] {
  if (!page) return []
  const farmKeys = farmId
    ? ([undefined, 'establish', 'manage'] as const).map((flow) =>
        buildFarmSectionKey(page, farmId, flow),
      )
    : []
  if (!includeGlobal) return [farmId ? farmKeys : [page]]
  return [[page], farmFlowType ? [`${page}_${farmFlowType}`] : [], farmKeys]
}

export const keysOf = (scope: SectionScope) => keyGroups(scope).flat()

export function sectionsPath(scope: SectionScope) {
  if (scope.subscriptionId) return `/sections?for_subscription=${scope.subscriptionId}`
  const keys = keysOf(scope)
  return keys.length ? `/sections?page=${encodeURIComponent(keys.join(','))}` : '/sections'
}

/** Puts an answer in the order of its scope, each section once. */
export function arrangeSections<Section extends ContentSection>(
  received: Section[],
  scope: SectionScope,
) {
  const merges = scope.includeGlobal && scope.page && (scope.farmId || scope.farmFlowType)
  const ordered = merges
    ? keyGroups(scope).flatMap((keys) =>
        received.filter((section) => keys.includes(section.page_target)),
      )
    : received
  return ordered.filter(
    (section, place) => ordered.findIndex((other) => other.id === section.id) === place,
  )
}
