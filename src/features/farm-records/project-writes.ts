import { apiPatch } from '@/lib/api'
import { createLanes } from '@/lib/lanes'
import { readRows, type RecordKind } from '@/lib/records'
import type { FarmProject } from './project'

export const projectKind = (farmId: string): RecordKind<FarmProject> => ({
  path: `/farms/${farmId}/projects`,
  named: ['name', 'project_type', 'start_date'],
  fallbacks: { read: 'فشل تحميل المشاريع', save: 'فشل إضافة المشروع', archive: 'فشل الحذف' },
  created: { row: (entered: Partial<FarmProject>) => ({ ...entered, farm_id: farmId }) },
})

type Named = Pick<FarmProject, 'id' | 'farm_id'>

const pathOf = ({ id, farm_id }: Named) => `${projectKind(farm_id).path}/${id}`

/** Changes fields of a project; without a connection this waits on the phone. */
export const changeProject = (project: Named, changes: Partial<Omit<FarmProject, 'data'>>) =>
  apiPatch(pathOf(project), changes)

const inTurn = createLanes(1)

/**
 * The one way to change a project's `data`, which the server replaces whole. `change` gets the
 * project as it is stored now, so that what others entered stays; so this never waits on the phone.
 */
export const changeProjectData = (
  project: Named,
  change: (stored: FarmProject & { data: Record<string, unknown> }) => Partial<FarmProject>,
) =>
  inTurn(async () => {
    const { rows } = await readRows<FarmProject>(projectKind(project.farm_id).path)
    const stored = rows.find(({ id }) => id === project.id)
    if (!stored) throw new Error('هذا المشروع لم يعد موجوداً')
    const changes = change({ ...stored, data: stored.data ?? {} })
    return apiPatch(pathOf(project), changes, { queue: false })
  })
