/*
 * Wraps the three farm requests in `useWrite`, each with an Arabic fallback text for a failure.
 * Changing and archiving name the farm's id as their record; a creation has no id to name yet.
 */
import { apiDelete, apiPatch, apiPost } from '@/lib/api'
import { useWrite } from '@/lib/records'
import type { Farm, FarmInfrastructure, FarmProject, NewFarm } from './farm'

/**
 * While a creation waits, `createdFarm` in waiting-farms.ts reads `farm` and `projects` back out
 * of this body, so its shape has to agree with `FarmCreation` there.
 */
type Creation = {
  farm: NewFarm
  projects: FarmProject[]
  infrastructure: FarmInfrastructure | null
}

/** Creating, changing and archiving farms; each answers once the write is booked or queued. */
export function useFarmWrites() {
  const create = useWrite((creation: Creation) => apiPost<Farm>('/farms', creation), {
    fallback: 'فشل إنشاء المزرعة',
  })
  const update = useWrite(
    ({ id, changes }: { id: string; changes: Partial<Farm> }) => apiPatch(`/farms/${id}`, changes),
    { record: ({ id }) => id, fallback: 'فشل تحديث المزرعة' },
  )
  const archive = useWrite((id: string) => apiDelete(`/farms/${id}`), {
    record: (id) => id,
    fallback: 'فشل أرشفة المزرعة',
  })

  return {
    createFarm: (
      farm: NewFarm,
      projects: FarmProject[] = [],
      infrastructure: FarmInfrastructure | null = null,
    ) => create.run({ farm, projects, infrastructure }),
    // Passes on only the error, so callers do not get the server's answer to a change.
    updateFarm: async (id: string, changes: Partial<Farm>) => {
      const { error } = await update.run({ id, changes })
      return { error }
    },
    archiveFarm: archive.run,
  }
}

export type CreateFarm = ReturnType<typeof useFarmWrites>['createFarm']
