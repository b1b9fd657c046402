/*
 * Connects the request paths of content sections with their labels and the form that reopens a
 * refused one.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedSection } from './sections/section-form-modal'

export const refused: RefusedArea = {
  forms: [RefusedSection],
  records: { '/sections': 'قسم محتوى' },
  steps: { '/sections/*/duplicate': 'نسخ قسم محتوى', '/sections/reorder': 'ترتيب أقسام المحتوى' },
}
