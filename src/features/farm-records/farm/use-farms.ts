import { apiGet, getSupportToken } from '@/lib/api'
import {
  type Filters,
  isOnServer,
  readListPage,
  readRows,
  type RecordKind,
  useRecord,
  useRecordList,
  type Waiting,
  WEEK,
  withWaitingChange,
  withWaitingWrite,
} from '@/lib/records'
import { getSupabase } from '@/lib/supabase'
import { type Farm, type FarmInfrastructure, farmTypeOf, type NewFarm } from './farm'
import { withWaitingHerd } from '../herd/births-register'
import { type FarmProject, projectKind } from '../project/project'

/** With a new owner, the fields that describe the old one change at once. */
const withNewOwner = (change: Partial<Farm> | undefined): Partial<Farm> => {
  if (change?.investor_id === undefined) return { ...change }
  const { investor_id: id, owner_name } = change
  const investor = id && owner_name ? { id, full_name: owner_name } : null
  return {
    ...change,
    investor,
    investor_name: investor?.full_name,
    investor_phone: null,
    investor_email: null,
  }
}

export const farmKind: RecordKind<Farm> = {
  path: '/farms',
  searched: ['name', 'farm_code', 'owner_name', 'city'],
  fallbacks: {
    read: 'فشل تحميل المزارع',
    create: 'فشل إنشاء المزرعة',
    update: 'فشل تحديث المزرعة',
    archive: 'فشل أرشفة المزرعة',
  },
  readPage: readFarmPage,
  // Only the lists of all farms and of one `flow_type` have an offline copy.
  offlineCopy: ({ flow_type, ...narrowing }) => {
    if (Object.keys(narrowing).length > 0) return undefined
    return { key: `farms_list_${flow_type ?? 'p0'}`, seconds: WEEK }
  },
  changesInRow: withNewOwner,
  created: {
    body: (farm) => ({ farm, projects: [], infrastructure: null }),
    row: ({ farm }: { farm: NewFarm }) => ({ ...farm, project_count: 0 }),
  },
}

type FarmFilters = Partial<
  Record<'search' | 'branch_id' | 'investor_id' | 'status' | 'flow_type', string>
>

/** The farms that the person may see, page by page. */
export const useFarms = (filters: FarmFilters = {}) => useRecordList(farmKind, filters)

type FarmDetail = {
  farm: Waiting<Farm>
  projects: Waiting<FarmProject>[]
  infrastructure: FarmInfrastructure | null
}

const noProjects: Waiting<FarmProject>[] = []

/** One farm with its projects and basic infrastructure; an empty id asks for nothing. */
export function useFarmDetail(farmId: string) {
  const { data, loading, error, isGone, ...reading } = useRecord({
    key: ['farm', farmId],
    read: () => readFarm(farmId),
    enabled: farmId !== '',
    offlineCopy: { key: `farm:${farmId}`, seconds: WEEK },
    applyWrite: ({ farm, projects, infrastructure }, write) => ({
      farm: withWaitingChange('/farms', farm, {
        ...write,
        body: withNewOwner(write.body as Partial<Farm> | undefined),
      }),
      projects: withWaitingWrite(projectKind(farmId))(projects, write).map((project) =>
        withWaitingHerd(project, write),
      ),
      infrastructure,
    }),
  })
  const projects = data?.projects ?? noProjects
  return {
    ...reading,
    farm: data?.farm ?? null,
    projects: projects.filter(isOnServer),
    /** Added on this phone and unknown to the server: nothing can be entered on them yet. */
    waitingProjects: projects.filter((project) => !isOnServer(project)),
    infrastructure: data?.infrastructure ?? null,
    loading: loading || farmId === '',
    error: error === null ? null : 'فشل تحميل تفاصيل المزرعة.',
    gone: isGone && 'لم تعد هذه المزرعة موجودة، وربما أرشفها أحد زملائك.',
  }
}

export async function readFarm(farmId: string): Promise<FarmDetail> {
  const { projects, infrastructure, ...farm } = await apiGet<
    Farm & Partial<Omit<FarmDetail, 'farm'>>
  >(`/farms/${farmId}`)
  return {
    farm: { ...farm, flow_type: farmTypeOf(farm.flow_type) },
    projects: projects ?? noProjects,
    infrastructure: infrastructure ?? null,
  }
}

/** Looks up the names and counts that the server's answer lacks. If that fails, they stay missing. */
async function readFarmPage(page: number, filters: Filters) {
  const { rows, hasMore } = await readListPage<Farm>('/farms', page, filters)
  const [branches, investors, projects] = await Promise.all([
    readBranches(rows.flatMap(({ branch, branch_id }) => (!branch && branch_id) || [])),
    rows.some(({ investor, investor_id }) => investor_id && !investor) ? readInvestors() : null,
    readProjects(rows.flatMap(({ project_count, id }) => (project_count == null ? id : []))),
  ])
  const completed = (farm: Farm): Farm => ({
    ...farm,
    flow_type: farmTypeOf(farm.flow_type),
    branch: farm.branch ?? branches?.find(({ id }) => id === farm.branch_id),
    investor: farm.investor ?? investors?.find(({ id }) => id === farm.investor_id),
    project_count:
      farm.project_count ?? projects?.filter(({ farm_id }) => farm_id === farm.id).length,
  })
  return { rows: rows.map(completed), hasMore }
}

const readInvestors = () =>
  readRows<{ id: string; full_name: string }>('/customers').then(
    ({ rows }) => rows,
    () => null,
  )

async function readBranches(ids: string[]) {
  if (ids.length === 0) return null
  return (
    await getSupabase()
      .from('branches')
      .select('id, name, code')
      .in('id', [...new Set(ids)])
  ).data
}

async function readProjects(farmIds: string[]) {
  // In support mode the table answers for the operator, who would see no projects on these farms.
  if (farmIds.length === 0 || getSupportToken()) return null
  const projects = getSupabase().from('farm_projects').select('farm_id')
  return (await projects.in('farm_id', farmIds).is('archived_at', null)).data
}
