import { useEffect, useEffectEvent } from 'react'
import { useInView } from '@/lib/records'
import { keyValue } from '@/platform/key-value'
import type { TemplateData } from './template'

const KEY = 'pending_template_data'

/** Leaves a template for the offers screen. */
export const storePendingTemplate = (data: TemplateData) =>
  keyValue.setItem(KEY, JSON.stringify(data))

async function takeTemplate() {
  const left = await keyValue.getItem(KEY)
  if (left === null) return null
  await keyValue.removeItem(KEY)
  return JSON.parse(left) as TemplateData | null
}

/** Hands over, once, the template that waits when the screen comes into view. */
export function usePendingTemplate(onTemplate: (data: TemplateData) => void) {
  const inView = useInView()
  const handOver = useEffectEvent(onTemplate)
  useEffect(() => {
    if (!inView) return
    takeTemplate().then(
      (data) => data && handOver(data),
      (failure) => console.warn('The chosen template could not be read', failure),
    )
  }, [inView])
}
