import { platformAlert, platformConfirm } from '@/ui/dialogs'
import type { ListedFarm } from '../records/farm'
import type { useFarms } from '../records/use-farms'

/** Asks before a farm leaves the lists, and says when it could not. */
export const askToArchive = (
  farm: ListedFarm,
  archiveFarm: ReturnType<typeof useFarms>['archiveFarm'],
) =>
  platformConfirm('أرشفة المزرعة', `هل تريد أرشفة المزرعة "${farm.name}"؟`, async () => {
    const { error } = await archiveFarm(farm.id)
    if (error !== null) platformAlert('خطأ', error)
  })
