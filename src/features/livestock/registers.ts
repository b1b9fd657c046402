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
  changed: withDiedSince,
})

type Reading = { enabled?: boolean }

/** Females and males in one answer: whoever has opened one list has the other offline too. */
export const useBreedingAnimals = (project: Located, reading?: Reading) =>
  useRegister(animalKind(project), {}, reading, { statuses: () => ANIMAL_STATUS_META })

export function useBirths(
  project: Located,
  filters: { mother_id?: string } = {},
  reading?: Reading,
) {
  const kind = birthKind(project)
  const withTransfer = (birth: BirthRecord, write: UnseenWrite) =>
    write.path === `${kind.path}/${birth.id}/transfer`
      ? withChange(birth, write, afterTransfer(birth))
      : birth
  return useRegister(kind, filters, reading, {
    statuses: (birth) => birthStatuses(birth?.gender),
    withOwnWrite: withTransfer,
    saleCondition: withTheseYoung,
  })
}

const OTHER_YOUNG = 'تغيّر عدد المواليد الباقية منذ عُرض عليك، فلم يُسجَّل البيع.'

/** The price of a litter is for as many young as the seller was shown. */
const withTheseYoung = ({ live_count, transferred_to_mothers }: BirthRecord) => ({
  live_count: onlyWhile([live_count], OTHER_YOUNG),
  transferred_to_mothers: onlyWhile(
    transferred_to_mothers ? [transferred_to_mothers] : [0, null],
    OTHER_YOUNG,
  ),
})

type Entry = { id: string; status?: string | null }

const LIVING = [...LIVING_ANIMAL_STATUSES, ...LIVING_BIRTH_STATUSES]

type RegisterOptions<Row> = {
  /** The words that a refusal has for the state of a record. */
  statuses: (row?: Row) => StatusTable
  withOwnWrite?: (row: Row, write: UnseenWrite) => Waiting<Row>
  saleCondition?: (row: Row) => Changes<Row>
}

/** All records of a register at once, with what waits on the phone, and what its cards do to them. */
function useRegister<Row extends Entry>(
  kind: RecordKind<Row>,
  filters: Record<string, string>,
  { enabled = true }: Reading = {},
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

  /** Its note tells the herd what a waiting change does to it. */
  const rowOf = (id: string) => data?.find((row) => row.id === id)
  const statusChange = useWrite(
    ({ id, status }: { id: string; status: string }) => {
      // An animal ends once, and only one that was sold by mistake comes back.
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
    /** False while there is no answer: figures would then be zeros that nobody has counted. */
    isKnown: data !== undefined,
    /** What is shown is the server's newest answer, and no copy. */
    isAnswered: data !== undefined && !refreshing && !isOutdated,
    loading,
    error: error && `${kind.fallbacks.read}: ${error}`,
    refresh,
    setStatus: (id: string, status: string) => statusChange.run({ id, status }),
    remove: removal.run,
    isBusy: (id: string) => statusChange.isRunning(id) || removal.isRunning(id),
  }
}
