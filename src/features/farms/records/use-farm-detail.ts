/*
 * Reads one farm in a single request and splits the answer into the farm's own fields, its
 * projects and its infrastructure. Changes still waiting on the phone are then laid over the farm
 * and over each project, while infrastructure is shown as it was read.
 */
import { apiGet } from '@/lib/api'
import { useRecord } from '@/lib/records'
import type { Farm, FarmInfrastructure, FarmProject } from './farm'
import { withWaitingChange, withWaitingProjectChange } from './waiting-farms'

type FarmAnswer = Farm & {
  projects?: FarmProject[] | null
  infrastructure?: FarmInfrastructure | null
}

/**
 * One shared array, so a farm without projects hands out the same reference on every render and
 * does not set off effects that depend on it.
 */
const noProjects: FarmProject[] = []

/** One farm with its projects and basic infrastructure; an empty id asks for nothing. */
export function useFarmDetail(farmId: string) {
  const { data, loading, refreshing, error, refresh } = useRecord({
    key: ['farm', farmId],
    read: () => readFarm(farmId),
    enabled: farmId !== '',
    waiting: (answer, write) => ({
      ...answer,
      farm: withWaitingChange(answer.farm, write),
      projects: answer.projects.map((project) => withWaitingProjectChange(project, write)),
    }),
  })
  // An empty id reads nothing, so `loading` is held true for it instead of showing a farm that is
  // missing.
  return {
    farm: data?.farm ?? null,
    projects: data?.projects ?? noProjects,
    infrastructure: data?.infrastructure ?? null,
    loading: loading || farmId === '',
    refreshing,
    error: error === null ? null : 'فشل تحميل تفاصيل المزرعة.',
    refresh,
  }
}

async function readFarm(farmId: string) {
  const { projects, infrastructure, ...farm } = await apiGet<FarmAnswer>(`/farms/${farmId}`)
  return {
    farm: farm as Farm,
    projects: projects ?? noProjects,
    infrastructure: infrastructure ?? null,
  }
}
