/*
 * Names a write from its method and path, using patterns that are flattened and sorted once, when
 * the module loads.
 */
import type { RefusedWrite } from '@/lib/offline/queued-mutation'
import * as areas from './areas'

const VERBS: Record<string, string> = { POST: 'إضافة', DELETE: 'حذف' }

type Words = [path: string, actionWith: (verb: string) => string]

/**
 * `find` takes the first fit and a pattern tests only its own parts, so longer patterns must
 * precede their beginnings. Among equal lengths, fewer stars win.
 */
const patterns = Object.values(areas)
  .flatMap(({ records, steps = {} }) => [
    ...Object.entries(records).map(([path, kind]): Words => [path, (verb) => `${verb} ${kind}`]),
    ...Object.entries(steps).map(([path, step]): Words => [path, () => step]),
  ])
  .map(([path, actionWith]) => ({
    actionWith,
    parts: path.split('/'),
    stars: path.split('*').length,
  }))
  .sort((one, other) => other.parts.length - one.parts.length || one.stars - other.stars)

/** What a write does, as in «تعديل مزرعة». */
export function actionOf({ method, path }: Pick<RefusedWrite, 'method' | 'path'>) {
  const pathParts = path.split(/[/?]/)
  // A star needs a part that is not empty.
  const fits = (part: string, index: number) =>
    part === '*' ? !!pathParts[index] : part === pathParts[index]
  const verb = VERBS[method] ?? 'تعديل'
  return patterns.find(({ parts }) => parts.every(fits))?.actionWith(verb) ?? `${verb} سجل`
}
