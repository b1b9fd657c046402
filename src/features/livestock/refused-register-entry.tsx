/*
 * Reopens a refused animal or birth: the path it was sent to picks the form, and the farm's loaded
 * projects supply the project.
 */
import { useFarmDetail } from '@/features/farm-records'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import type { BreedingAnimal } from './animals/animal'
import { AnimalForm } from './animals/animal-form'
import { BirthForm } from './births/birth-form'

/**
 * Matches the whole path: `/farms/f1/projects/p2/births` yields f1, p2 and births, while the same
 * path with `/x/weights` after it doesn't match.
 */
const REGISTER_PATH = /^\/farms\/([^/]+)\/projects\/([^/]+)\/(mothers|births)$/

/** Brings a refused new animal or birth back into its form. */
export const RefusedRegisterEntry = () => (
  <ReopenRefused<BreedingAnimal> kind={REGISTER_PATH}>
    {(form, path) => <RegisterForm {...form} path={path} />}
  </ReopenRefused>
)

function RegisterForm({ path, ...form }: NewRecordFormProps<BreedingAnimal> & { path: string }) {
  const [, farm_id = '', id = '', register] = REGISTER_PATH.exec(path) ?? []
  const { projects } = useFarmDetail(farm_id)
  // The form gets a project with the path's ids even if the farm's list doesn't have it.
  const project = projects.find((one) => one.id === id) ?? { id, farm_id, project_type: '' }
  return register === 'births' ? (
    <BirthForm {...form} project={project} />
  ) : (
    <AnimalForm {...form} project={project} gender={form.prefill?.gender ?? 'female'} />
  )
}
