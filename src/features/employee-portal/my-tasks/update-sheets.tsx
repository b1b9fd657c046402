/*
 * Provides the sheets in which an employee reports progress on a care task, a general task or a
 * service. All three set up the same `ProgressSheet`, which calls `save` with the progress and the
 * work it belongs to. They are rendered even while closed, when `work` is null, so whatever is
 * derived from it must allow for that.
 */
import { carePhotoFolder, type CareTask, useUpdateTaskStatus } from '@/features/care'
import { type AgriculturalService, completionSheetOf, useServiceWrites } from '@/features/services'
import { type GeneralTask, taskPhotoFolders, useGeneralTaskWrites } from '@/features/tasks'
import { ProgressSheet } from '@/features/work'
import { withWhatFailed } from '@/ui/sheets/dialogs'
import type { UpdateSheetProps } from './own-work'

/**
 * The values and icons are the same for all kinds; only the wording differs. `pending` is not
 * among the steps, so work cannot be set back to it here.
 */
const steps = (start: string, complete: string, cancel: string) =>
  [
    { value: 'in_progress', label: start, icon: 'play-circle' },
    { value: 'completed', label: complete, icon: 'check-circle' },
    { value: 'cancelled', label: cancel, icon: 'x-circle' },
  ] as const

/**
 * Settings for all three sheets. `firstStatus` has to be one of the values in `steps`.
 */
const commonProps = { cancellable: true, savingLabel: 'جار الحفظ...', firstStatus: 'in_progress' }

const taskProgress = {
  ...commonProps,
  statuses: steps('قيد التنفيذ', 'تم التنفيذ', 'غير منفذة'),
  notes: { placeholder: 'إضافة ملاحظات (اختياري)' },
}

/**
 * Adds the farm to the title, or a general word for a farm if it has no name. `task &&` passes
 * null on, which keeps the sheet closed.
 */
export function UpdateStatusSheet({ work: task, onClose }: UpdateSheetProps<CareTask>) {
  const updateTaskStatus = useUpdateTaskStatus()
  return (
    <ProgressSheet
      {...taskProgress}
      work={task && { ...task, title: `${task.title} • ${task.farm_name || 'مزرعة'}` }}
      title="تحديث حالة المهمة"
      photos={{ folder: carePhotoFolder(task) }}
      saveLabel="تحديث الحالة"
      keptAs="care task"
      save={(progress, { id }) => updateTaskStatus(id, progress)}
      onClose={onClose}
    />
  )
}

/**
 * The id for saving comes from the work that `ProgressSheet` hands back, not from `task`, which
 * may be null. The photo folder has to allow for null as well.
 */
export function GeneralTaskUpdateSheet({ work: task, onClose }: UpdateSheetProps<GeneralTask>) {
  const { update } = useGeneralTaskWrites()
  return (
    <ProgressSheet
      {...taskProgress}
      work={task}
      title="تحديث المهمة العامة"
      photos={{ folder: taskPhotoFolders(task?.id).report }}
      saveLabel="حفظ التحديث"
      keptAs="general task"
      save={(progress, { id }) => withWhatFailed(update(id, progress), 'فشل في تحديث المهمة')}
      onClose={onClose}
    />
  )
}

/**
 * What `completionSheetOf` returns is spread before the props written out below, so those win if
 * both set the same one.
 */
export function ServiceUpdateSheet({
  work: service,
  onClose,
}: UpdateSheetProps<AgriculturalService>) {
  const { report } = useServiceWrites()
  return (
    <ProgressSheet
      {...commonProps}
      {...completionSheetOf(service)}
      title="تحديث حالة الخدمة"
      statuses={steps('بدء التنفيذ', 'إتمام الخدمة', 'إلغاء الخدمة')}
      detailsOnlyWith="completed"
      saveLabel="تحديث الحالة"
      save={(progress, { id }) => withWhatFailed(report(id, progress), 'فشل في تحديث الخدمة')}
      onClose={onClose}
    />
  )
}
