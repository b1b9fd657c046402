import type { RefusedArea } from '@/ui/forms/refused-area'

export const refused: RefusedArea = {
  writes: {
    '/general-daily-entry': {
      kind: 'قيد عام',
      fields: { kind: ['النوع', { cost: 'تكاليف عامة', revenue: 'إيرادات عامة' }], note: 'البيان' },
    },
  },
}
