import { apiPatch } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { platformAlert, platformConfirm } from '@/ui/dialogs'

/** Takes a farm that has been built up into operation, once somebody has confirmed it. */
export function useFarmConversion(farmId: string) {
  const conversion = useWrite(() =>
    apiPatch(`/farms/${farmId}`, { flow_type: 'manage', status: 'under_management' }),
  )
  return () =>
    platformConfirm(
      'تحويل إلى مزرعة إدارة',
      'هل أنت متأكد من تحويل هذه المزرعة إلى مزرعة إدارة؟',
      async () => {
        const { error } = await conversion.run()
        if (error) platformAlert('خطأ', `فشل التحويل\n${error}`)
      },
      'تحويل',
      true,
    )
}
