import { apiPatch } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { platformConfirm, reportFailure } from '@/ui/dialogs'

type Conversion = { warning?: string; onConverted?: () => void }

/** Takes a farm that has been built up into operation, once somebody has confirmed it. */
export function useFarmConversion(farmId: string, { warning = '', onConverted }: Conversion = {}) {
  const conversion = useWrite(() =>
    apiPatch(`/farms/${farmId}`, { flow_type: 'manage', status: 'under_management' }),
  )
  return () =>
    platformConfirm(
      'تحويل إلى مزرعة إدارة',
      `هل أنت متأكد من تحويل هذه المزرعة إلى مزرعة إدارة؟ ${warning}`.trim(),
      async () => {
        if (await reportFailure(conversion.run(), 'فشل التحويل')) onConverted?.()
      },
      'تحويل',
      true,
    )
}
