import { apiPatch, isQueued } from '@/lib/api'
import { createLanes } from '@/lib/lanes'
import { readRows, useWrite } from '@/lib/records'
import { type FarmProject, projectKind } from './project'
import { useFarmDetail } from './use-farms'

type Changes = Partial<Omit<FarmProject, 'data'>>

/** What is to change, given the project as it is stored at this moment. */
export type DataChange = (
  stored: FarmProject & { data: Record<string, unknown> },
) => Partial<FarmProject>

const inTurn = createLanes(1)

/** Changes one project, and shows what was booked without waiting for the farm to be read again. */
export function useProjectWrites(
  { id, farm_id }: Pick<FarmProject, 'id' | 'farm_id'>,
  fallback = 'فشل الحفظ',
) {
  const { showBooked } = useFarmDetail(farm_id)
  const { path } = projectKind(farm_id)

  const send = async (changes: Partial<FarmProject>) => {
    const answer = await apiPatch(`${path}/${id}`, changes, { queue: !changes.data })
    if (isQueued(answer)) return
    showBooked((farm) => ({
      ...farm,
      projects: farm.projects.map((row) => (row.id === id ? { ...row, ...changes } : row)),
    }))
  }
  const sendOverStored = async (change: DataChange) => {
    const stored = (await readRows<FarmProject>(path)).rows.find((row) => row.id === id)
    if (!stored) throw new Error('هذا المشروع لم يعد موجوداً')
    await send(change({ ...stored, data: stored.data ?? {} }))
  }
  const fields = useWrite((changes: Changes) => send(changes), { fallback })
  const data = useWrite((change: DataChange) => inTurn(() => sendOverStored(change)), { fallback })

  return {
    /** Without a connection this waits on the phone. */
    change: fields.run,
    /**
     * The one way to change `data`, which the server replaces whole. It is read afresh, so that what
     * others entered stays; this never waits on the phone.
     */
    changeData: data.run,
    saving: fields.running || data.running,
  }
}
