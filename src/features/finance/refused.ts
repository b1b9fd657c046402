/*
 * Labels a refused general entry; the key must equal `generalEntryKind.path`.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'

export const refused: RefusedArea = {
  records: { '/general-daily-entry': 'قيد عام' },
}
