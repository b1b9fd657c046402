import { type FarmProject, projectKind, readFarm } from '@/features/farm-records'
import { apiPatch } from '@/lib/api'
import { type Changes, type OwnChange, ownChange } from '@/lib/own-changes'
import { useWrite } from '@/lib/records'

type Data = Record<string, unknown>
type Stored = FarmProject & { data: Data }

/** The server replaces `data` as a whole, so a change to it has to be merged into what is stored. */
type ProjectChanges = Changes<Omit<FarmProject, 'data'>> & { data?: OwnChange<Data> }

/** Returns the changes, given the project as it is stored at this moment. */
export type DataChange = (stored: Stored) => Partial<FarmProject>

async function readProject(farmId: string, id: string): Promise<Stored> {
  const project = (await readFarm(farmId)).projects.find((row) => row.id === id)
  if (!project) throw new Error('هذا المشروع لم يعد موجوداً')
  return { ...project, data: project.data ?? {} }
}

/** Changes one project. */
export function useProjectWrites(
  { id, farm_id }: Pick<FarmProject, 'id' | 'farm_id'>,
  fallback = 'فشل الحفظ',
) {
  const path = `${projectKind(farm_id).path}/${id}`
  // Read with its farm, because the table may lack some of a project's fields.
  const storedIn = { path: `/farms/${farm_id}`, id }

  const fields = useWrite((changes: ProjectChanges) => apiPatch(path, changes, { storedIn }), {
    fallback,
  })
  const data = useWrite(
    async (change: DataChange) => {
      const stored = await readProject(farm_id, id)
      const changes = change(stored)
      const data = ownChange(stored.data, changes.data ?? stored.data)
      return apiPatch(path, { ...changes, data }, { queue: false, storedIn })
    },
    { fallback },
  )

  return {
    /** Without a connection this waits on the phone. */
    change: fields.run,
    /**
     * For changes that depend on the project as it is stored, such as a new head count. It is read
     * first, so this never waits on the phone.
     */
    changeFromStored: data.run,
    saving: fields.running || data.running,
  }
}
