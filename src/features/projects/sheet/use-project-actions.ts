/*
 * Carries out the steps on a whole project and keeps a herd's figures up to date. Harvesting,
 * ending and reactivating run from a confirmation through `stepTo` into a write whose failure is
 * reported. Harvesting has a writer of its own, so that its failure message differs from the other
 * two. The herd sync stands apart from these steps and runs without asking.
 */
import { useEffect, useEffectEvent } from 'react'
import {
  type FarmProject,
  HERDS,
  PROJECT_STATUS_EXTENDED_LABELS,
  projectKind,
  readHerd,
} from '@/features/farm-records'
import { apiGet } from '@/lib/api'
import { emitDataChanged } from '@/lib/async/data-changes'
import { today } from '@/lib/dates'
import { ownStep } from '@/lib/own-changes'
import { useInView, useRecordWrites } from '@/lib/records'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { completion, REACTIVATION } from '../forms/project-values'
import { useProjectWrites } from '../use-project-writes'

/** The steps that concern a whole project. Each asks for confirmation first. */
export function useProjectActions(project: FarmProject, onDeleted: () => void) {
  const harvesting = useProjectWrites(project, 'فشل تسجيل الحصاد')
  const ending = useProjectWrites(project, 'فشل تحديث المشروع')
  const { archive, isBusy } = useRecordWrites(projectKind(project.farm_id))
  const name = `"${project.name}"`
  // A function, so that `today()` is read on confirming and not on drawing. A harvest date already
  // set is kept, even if the harvest is recorded on another day.
  const harvest = () => ({ status: 'harvested', harvest_date: project.harvest_date ?? today() })
  const stepTo = <Change extends { status: string }>(change: Change) => ({
    ...change,
    status: ownStep([project.status], change.status, PROJECT_STATUS_EXTENDED_LABELS),
  })
  // `isChanging` joins both writers, so ending or reactivating also shows as busy while a harvest
  // is being saved.
  return {
    isChanging: harvesting.saving || ending.saving,
    isDeleting: isBusy(project.id),
    handleHarvest: () =>
      platformConfirm(
        'تسجيل الحصاد',
        `هل تريد تسجيل حصاد مشروع ${name}؟ سيتوقف عداد أيام الحصاد ويبقى المشروع نشطاً وقابلاً للتعديل.`,
        () => reportFailure(harvesting.change(stepTo(harvest()))),
        'تسجيل الحصاد',
      ),
    handleComplete: () =>
      platformConfirm(
        'إنهاء المشروع',
        `هل تريد إنهاء مشروع ${name}؟ سيتوقف المشروع عن الحساب وتعتبر منتهياً.`,
        () => reportFailure(ending.change(stepTo(completion()))),
        'إنهاء المشروع',
        true,
      ),
    handleReactivate: () =>
      platformConfirm(
        'إعادة تفعيل المشروع',
        `هل تريد إعادة تفعيل مشروع ${name}؟`,
        () => reportFailure(ending.change(stepTo(REACTIVATION))),
        'إعادة تفعيل',
      ),
    // `onDeleted` runs only if the awaited result is truthy, so after a failed deletion the sheet
    // stays open.
    handleDelete: () =>
      platformConfirm(
        'حذف المشروع',
        `هل تريد حذف مشروع ${name}؟ لن يمكن التراجع عن هذا.`,
        async () => (await reportFailure(archive(project.id))) && onDeleted(),
        'حذف',
        true,
      ),
  }
}

/**
 * Asks the server to update a herd's figures whenever they come into view. If they have changed, the
 * farm is loaded again.
 */
export function useHerdSync(project: FarmProject) {
  const isWanted = useInView() && !!HERDS[project.project_type]?.title
  const path = `${projectKind(project.farm_id).path}/${project.id}/sync-livestock`
  // An effect event sees the latest `project` without being a dependency. Were `project` one, each
  // reload would start another request.
  const compare = useEffectEvent((synced: Pick<FarmProject, 'data' | 'quantity'>) => {
    // Lays the answer over the project and compares what `readHerd` makes of both, so a difference
    // that doesn't touch the herd's figures causes no reload. They are compared as JSON because
    // two separate objects are never `===`.
    const [before, now] = [project, { ...project, ...synced }].map((herd) => readHerd(herd))
    if (JSON.stringify(before) !== JSON.stringify(now)) emitDataChanged()
  })
  useEffect(() => {
    // Without an answer, the last known figures stay.
    if (isWanted)
      apiGet<FarmProject>(path).then(
        (synced) => compare(synced),
        () => {},
      )
  }, [isWanted, path])
}
