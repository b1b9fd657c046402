import { platformAlert } from '@/ui/dialogs'
import type { FarmType } from '../vocabulary/farm-type'

const news: Record<FarmType, string> = {
  establish: 'تم تأسيس المزرعة بنجاح!',
  manage: 'تم تسجيل المزرعة بنجاح!',
}

/** The good news of a new farm, with what is left to do for it. */
export const announceFarm = (type: FarmType, notice?: string) =>
  platformAlert('تم', notice ? `${news[type]}\n\n${notice}` : news[type])
