import {
  afterTransfer,
  type FarmProject,
  LIVING_BIRTH_STATUSES,
  withDiedSince,
} from '@/features/farm-records'
import { apiDelete, apiPatch } from '@/lib/api'
import {
  readRows,
  type RecordKind,
  useRecord,
  useWrite,
  type Waiting,
  type UnseenWrite,
  WEEK,
  withChange,
  withWaitingWrite,
} from '@/lib/records'
import { type Changes, onlyWhile, ownStep } from '@/lib/own-changes'
import { labelsOf, type StatusTable } from '@/ui/status-badge'
import { ANIMAL_STATUS_META, type BreedingAnimal, LIVING_ANIMAL_STATUSES } from './animals/animal'
import { type BirthRecord, birthStatuses } from './births/birth'

export type RegisterProject = Pick<FarmProject, 'id' | 'farm_id' | 'project_type'>
type Located = Pick<FarmProject, 'id' | 'farm_id'>

export const projectPath = ({ id, farm_id }: Located) => `/farms/${farm_id}/projects/${id}`

const fallbacks = { read: 'فشل تحميل السجل', save: 'فشل الحفظ', archive: 'فشل الحذف' }

export const animalKind = (project: Located): RecordKind<BreedingAnimal> => ({
  path: `${projectPath(project)}/mothers`,
  storedIn: (id) => ({ path: `${projectPath(project)}/mothers`, id }),
  fallbacks,
})

export const birthKind = (project: Located): RecordKind<BirthRecord> => ({
  path: `${projectPath(project)}/births`,
  storedIn: (id) => ({ path: `${projectPath(project)}/births`, id }),
  fallbacks,
  changesInRow: withDiedSince,
})

type ReadOptions = { enabled?: boolean }

/** Females and males in one answer: whoever has opened one list has the other offline too. */
export const useBreedingAnimals = (project: Located, options?: ReadOptions) =>
  useRegister(animalKind(project), {}, options, { statuses: () => ANIMAL_STATUS_META })

export function useBirths(
  project: Located,
  filters: { mother_id?: string } = {},
  options?: ReadOptions,
) {
  const kind = birthKind(project)
  const withTransfer = (birth: BirthRecord, write: UnseenWrite) =>
    write.path === `${kind.path}/${birth.id}/transfer`
      ? withChange(birth, write, afterTransfer(birth))
      : birth
  return useRegister(kind, filters, options, {
    statuses: (birth) => birthStatuses(birth?.gender),
    withOwnWrite: withTransfer,
    saleCondition: ifSameYoung,
  })
}

const YOUNG_CHANGED = 'تغيّر عدد المواليد الباقية منذ عُرض عليك، فلم يُسجَّل البيع.'

/** Refuses the sale if the number of young has changed, because the price was for the number shown. */
const ifSameYoung = ({ live_count, transferred_to_mothers }: BirthRecord) => ({
  live_count: onlyWhile([live_count], YOUNG_CHANGED),
  transferred_to_mothers: onlyWhile(
    transferred_to_mothers ? [transferred_to_mothers] : [0, null],
    YOUNG_CHANGED,
  ),
})

type Entry = { id: string; status?: string | null }

const LIVING = [...LIVING_ANIMAL_STATUSES, ...LIVING_BIRTH_STATUSES]

type RegisterOptions<Row> = {
  /** Labels of the statuses, with which a refused change says what the record is now. */
  statuses: (row?: Row) => StatusTable
  withOwnWrite?: (row: Row, write: UnseenWrite) => Waiting<Row>
  saleCondition?: (row: Row) => Changes<Row>
}

/** All records of a register, with waiting writes applied, and the actions of its cards. */
function useRegister<Row extends Entry>(
  kind: RecordKind<Row>,
  filters: Record<string, string>,
  { enabled = true }: ReadOptions = {},
  { statuses, withOwnWrite = (row) => row, saleCondition = () => ({}) }: RegisterOptions<Row>,
) {
  const address = [kind.path, String(new URLSearchParams(filters))].filter(Boolean).join('?')
  const { data, loading, refreshing, isOutdated, error, refresh, applyWritesTo } = useRecord<
    Waiting<Row>[]
  >({
    key: ['register', address],
    read: async () => (await readRows<Row>(address)).rows,
    enabled,
    offlineCopy: { key: `register:${address}`, seconds: WEEK },
    applyWrite: (rows, write) =>
      withWaitingWrite(kind, filters)(rows, write).map((row) => withOwnWrite(row, write)),
  })

  /** For a write's `about`: while the write waits, the herd's numbers follow from this row. */
  const rowOf = (id: string) => data?.find((row) => row.id === id)
  const statusChange = useWrite(
    ({ id, status }: { id: string; status: string }) => {
      // Only a living animal can leave the herd, and only a sale can be undone.
      const from = LIVING.includes(status) ? ['sold'] : LIVING
      const isSale = status === 'sold'
      const row = rowOf(id)
      return apiPatch(
        `${kind.path}/${id}`,
        {
          status: ownStep(from, status, labelsOf(statuses(row)), { once: isSale }),
          ...(isSale && row && saleCondition(row)),
        },
        { storedIn: kind.storedIn?.(id), about: row },
      )
    },
    { record: ({ id }) => id, fallback: 'فشل العملية' },
  )
  const removal = useWrite(
    (id: string) => apiDelete(`${kind.path}/${id}`, undefined, { about: rowOf(id) }),
    {
      record: (id) => id,
      fallback: kind.fallbacks.archive,
    },
  )

  return {
    rows: data ?? applyWritesTo([]),
    /** False until there is an answer, because figures would show zeros that nobody has counted. */
    isKnown: data !== undefined,
    /** Whether `rows` are the server's newest answer, not an offline copy. */
    isAnswered: data !== undefined && !refreshing && !isOutdated,
    loading,
    error: error && `${kind.fallbacks.read}: ${error}`,
    refresh,
    setStatus: (id: string, status: string) => statusChange.run({ id, status }),
    remove: removal.run,
    isBusy: (id: string) => statusChange.isRunning(id) || removal.isRunning(id),
  }
}
