import { useEffect, useEffectEvent } from 'react'
import { useInView } from '@/lib/records'
import { keyValue } from '@/platform/key-value'
import type { TemplateData } from './template'

const KEY = 'pending_template_data'

/** Stores a template that the offers screen opens next. */
export const storePendingTemplate = (data: TemplateData) =>
  keyValue.setItem(KEY, JSON.stringify(data))

async function takeTemplate() {
  const stored = await keyValue.getItem(KEY)
  if (stored === null) return null
  await keyValue.removeItem(KEY)
  return JSON.parse(stored) as TemplateData | null
}

/** When the screen comes into view, calls `onTemplate` with the stored template and deletes it. */
export function usePendingTemplate(onTemplate: (data: TemplateData) => void) {
  const inView = useInView()
  const passOn = useEffectEvent(onTemplate)
  useEffect(() => {
    if (!inView) return
    takeTemplate().then(
      (data) => data && passOn(data),
      (failure) => console.warn('The chosen template could not be read', failure),
    )
  }, [inView])
}
