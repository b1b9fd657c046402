import type { RefusedWrite } from '@/lib/offline/refused-writes'
import * as areas from './areas'

const VERBS: Record<string, string> = { POST: 'إضافة', DELETE: 'حذف' }

const patterns = Object.values(areas)
  .flatMap(({ records, steps = {} }) => [
    ...Object.entries(records).map(([path, kind]) => ({ path, kind, step: undefined })),
    ...Object.entries(steps).map(([path, step]) => ({ path, kind: '', step })),
  ])
  .map((words) => ({ ...words, parts: words.path.split('/'), stars: words.path.split('*').length }))
  .sort((one, other) => other.parts.length - one.parts.length || one.stars - other.stars)

/** What a write does, as in «تعديل مزرعة». */
export function actionOf({ method, path }: Pick<RefusedWrite, 'method' | 'path'>) {
  const its = path.split(/[/?]/)
  const fits = (part: string, index: number) => (part === '*' ? !!its[index] : part === its[index])
  const { kind, step } = patterns.find(({ parts }) => parts.every(fits)) ?? { kind: 'سجل' }
  return step ?? `${VERBS[method] ?? 'تعديل'} ${kind}`
}
