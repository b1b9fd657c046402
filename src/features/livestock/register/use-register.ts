import type { FarmProject } from '@/features/farm-records'
import { apiDelete, apiPatch, isQueued } from '@/lib/api'
import { wasMadeSince } from '@/lib/made-since'
import {
  enteredRow,
  readRows,
  type RecordKind,
  useRecord,
  useWrite,
  type Waiting,
  type WaitingWrite,
  WEEK,
  withWaitingWrite,
} from '@/lib/records'
import type { BreedingAnimal } from '../animals/animal'
import { afterTransfer, type BirthRecord } from '../births/birth'

export type RegisterProject = Pick<FarmProject, 'id' | 'farm_id' | 'project_type'>
type Located = Pick<FarmProject, 'id' | 'farm_id'>

export const projectPath = ({ id, farm_id }: Located) => `/farms/${farm_id}/projects/${id}`

const fallbacks = { read: 'فشل تحميل السجل', save: 'فشل الحفظ', archive: 'فشل الحذف' }

export const animalKind = (project: Located): RecordKind<BreedingAnimal> => ({
  path: `${projectPath(project)}/mothers`,
  named: ['tag', 'name'],
  fallbacks,
})

export const birthKind = (project: Located): RecordKind<BirthRecord> => ({
  path: `${projectPath(project)}/births`,
  named: ['birth_date', 'mother_id', 'live_count'],
  fallbacks,
})

type Reading = { enabled?: boolean }

/** Females and males in one answer: whoever has opened one list has the other offline too. */
export const useBreedingAnimals = (project: Located, reading?: Reading) =>
  useRegister(animalKind(project), {}, reading)

export function useBirths(
  project: Located,
  filters: { mother_id?: string } = {},
  reading?: Reading,
) {
  const kind = birthKind(project)
  return useRegister(kind, filters, reading, (birth, { path }) =>
    path === `${kind.path}/${birth.id}/transfer`
      ? { ...birth, ...afterTransfer(birth), waiting: 'change' }
      : birth,
  )
}

type Entry = { id: string; status?: string | null; created_at?: string }

/** All records of a register at once, with what waits on the phone, and what its cards do to them. */
function useRegister<Row extends Entry>(
  kind: RecordKind<Row>,
  filters: Record<string, string>,
  { enabled = true }: Reading = {},
  withOwnWrite: (row: Row, write: WaitingWrite) => Waiting<Row> = (row) => row,
) {
  const address = [kind.path, String(new URLSearchParams(filters))].filter(Boolean).join('?')
  const { data, loading, error, refresh, showBooked, waitingOver } = useRecord<Waiting<Row>[]>({
    key: ['register', address],
    read: async () => (await readRows<Row>(address)).rows,
    enabled,
    offlineCopy: { key: `register:${address}`, seconds: WEEK },
    waiting: (rows, write) =>
      hasArrived(kind, rows, write)
        ? rows
        : withWaitingWrite({ ...kind, named: undefined }, filters)(rows, write).map((row) =>
            withOwnWrite(row, write),
          ),
  })

  /** Shows a booked change at once: were the reload to fail, a sold animal could be sold again. */
  const showChange = async (answer: unknown, id: string, changes: Partial<Row>) => {
    if (!isQueued(answer))
      await showBooked((rows) => rows.map((row) => (row.id === id ? { ...row, ...changes } : row)))
    return answer
  }
  const statusChange = useWrite(
    async ({ id, status }: { id: string; status: string }) =>
      showChange(await apiPatch(`${kind.path}/${id}`, { status }), id, { status } as Partial<Row>),
    { record: ({ id }) => id, fallback: 'فشل العملية' },
  )
  const removal = useWrite(
    async (id: string) => {
      const answer = await apiDelete(`${kind.path}/${id}`)
      if (!isQueued(answer)) await showBooked((rows) => rows.filter((row) => row.id !== id))
      return answer
    },
    { record: (id) => id, fallback: kind.fallbacks.archive },
  )

  return {
    rows: data ?? waitingOver([]),
    /** False while there is no answer: figures would then be zeros that nobody has counted. */
    isKnown: data !== undefined,
    loading,
    error: error && `${kind.fallbacks.read}: ${error}`,
    refresh,
    showChange,
    setStatus: (id: string, status: string) => statusChange.run({ id, status }),
    remove: removal.run,
    isBusy: (id: string) => statusChange.isRunning(id) || removal.isRunning(id),
  }
}

/** Many animals have neither tag nor name, so these alone don't tell that a waiting one is listed. */
function hasArrived<Row extends Entry>(
  kind: RecordKind<Row>,
  rows: Waiting<Row>[],
  write: WaitingWrite,
) {
  const entered = enteredRow(kind, write)
  return rows.some(
    (row) =>
      entered &&
      !row.waiting &&
      wasMadeSince(row.created_at, write) &&
      kind.named?.every((name) => row[name] === entered[name]),
  )
}
