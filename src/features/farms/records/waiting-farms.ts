import type { WaitingWrite } from '@/lib/records'
import type { Farm, FarmProject, ListedFarm, NewFarm } from './farm'
import { type FarmFilters, fitsFilters } from './farm-filters'

export type FarmCreation = { farm: NewFarm; projects?: unknown[] }

export const isFarmCreation = ({ method, path }: { method: string; path: string }) =>
  method === 'POST' && path === '/farms'

/** The farm whose record a write changes or archives; undefined for every other path. */
const changedFarm = ({ path }: WaitingWrite) => /^\/farms\/([^/?]+)$/.exec(path)?.[1]

/** The server may list a farm whose booking the phone has not heard of; a taken number is another farm. */
const isSameFarm = (listed: ListedFarm, created: ListedFarm) =>
  listed.farm_code === created.farm_code && listed.name === created.name

/** Lays a write that waits on the phone over the farms of a list, where the filters let it show. */
export const withWaitingWrite =
  (filters: FarmFilters) =>
  (farms: ListedFarm[], write: WaitingWrite): ListedFarm[] => {
    if (isFarmCreation(write)) {
      const farm = createdFarm(write)
      const arrived = farms.some((other) => isSameFarm(other, farm))
      return arrived || !fitsFilters(farm, filters) ? farms : [farm, ...farms]
    }
    const id = changedFarm(write)
    if (id === undefined) return farms
    return farms.flatMap((farm) => {
      if (farm.id !== id) return farm
      if (write.method === 'DELETE') return []
      const changed = withWaitingChange(farm, write)
      // A search also finds farms by what only the server knows of them.
      return fitsFilters(changed, filters) || !fitsFilters(farm, filters) ? changed : []
    })
  }

/** Lays a waiting change over one farm, when it is that farm's. */
export const withWaitingChange = <T extends Farm>(farm: T, write: WaitingWrite): T =>
  write.method === 'PATCH' && changedFarm(write) === farm.id
    ? { ...farm, ...(write.body as Partial<Farm>), waiting: 'change' }
    : farm

/** Lays a waiting change over one project, when it is that project's. */
export const withWaitingProjectChange = (project: FarmProject, write: WaitingWrite): FarmProject =>
  write.method === 'PATCH' && write.path === `/farms/${project.farm_id}/projects/${project.id}`
    ? { ...project, ...(write.body as Partial<FarmProject>) }
    : project

function createdFarm(write: WaitingWrite): ListedFarm {
  const { farm, projects } = write.body as FarmCreation
  return {
    ...farm,
    id: `waiting-${write.id}`,
    investor_visibility: null,
    created_at: new Date(write.queuedAt).toISOString(),
    archived_at: null,
    project_count: projects?.length ?? 0,
    waiting: 'creation',
  }
}
