import type { ComponentProps } from 'react'
import { useWatch } from 'react-hook-form'
import { z } from 'zod'
import { today } from '@/lib/dates'
import type { Option } from '@/lib/labels'
import type { Change, OwnStep } from '@/lib/own-changes'
import { entriesOf } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type Saved } from '@/ui/forms/use-record-form'
import { emptyValues, optionalText, requiredText } from '@/ui/forms/value-kinds'
import { photosOf } from '@/ui/photos/photo-strip'
import { PhotosEntry } from '@/ui/photos/task-images-picker'
import { workStep } from './work'

const schema = z.object({
  status: requiredText('اختر الحالة'),
  date: optionalText,
  notes: optionalText,
  images: z.array(z.string()),
})

const { ChipEntry, DateEntry, TextEntry } = entriesOf<z.input<typeof schema>>()

/** What somebody reports. `notes` and `images` are missing when unchanged. */
export type Progress = {
  status: OwnStep<string>
  date?: string | null
  notes?: Change<string | null>
  images?: Change<string[]>
}

type StoredWork = {
  title: string
  status?: string | null
  notes?: string | null
  images?: readonly string[] | null
}

type ProgressSheetProps<Work = StoredWork> = {
  /** The work as it is stored; null while the sheet is closed. */
  work: Work | null
  title: string
  /** The status chosen at first, if not the stored one. Without `statuses` it is saved as it is. */
  firstStatus?: string
  statuses?: readonly Option[]
  /** Adds a date field with this label, filled with today. */
  dateLabel?: string
  notes?: { label?: string; placeholder?: string; hint?: string }
  photos: Omit<ComponentProps<typeof PhotosEntry>, 'name'>
  /** Shows and saves notes and photos only while this status is chosen. */
  detailsOnlyWith?: string
  saveLabel: string
  savingLabel?: string
  cancellable?: boolean
  /** Hides the sheet, but keeps what was entered. */
  hidden?: boolean
  /** The `form` of the `ReopenKept` that reopens the sheet after the phone has ended the app. */
  keptAs: string
  save: (progress: Progress, work: Work) => Promise<Saved>
  onSaved?: () => void
  onClose: () => void
}

/** The properties of a reopened sheet, to which each area adds its `save`. */
export type KeptSheet<Work = StoredWork> = Omit<ProgressSheetProps<Work>, 'save'>

/** The sheet in which people report on a piece of work. */
export function ProgressSheet<Work extends StoredWork>({
  work,
  title,
  saveLabel,
  save,
  keptAs,
  ...sheet
}: ProgressSheetProps<Work>) {
  const {
    firstStatus,
    statuses,
    dateLabel,
    detailsOnlyWith,
    cancellable,
    hidden,
    onClose,
    onSaved,
  } = sheet
  const stored = { notes: work?.notes, images: photosOf(work?.images) }
  return (
    <RecordForm
      short
      savingLabel={sheet.savingLabel}
      title={title}
      saveLabel={saveLabel}
      cancellable={cancellable}
      hidden={hidden}
      onClose={onClose}
      onSaved={onSaved}
      schema={schema}
      visible={work !== null}
      subtitle={work?.title}
      reopening={{ form: keptAs, given: { ...sheet, keptAs, work, title, saveLabel } }}
      empty={() => emptyValues(schema, { date: today() })}
      prefill={{ status: firstStatus ?? work?.status, ...stored }}
      shared={stored}
      save={({ status, date }, { notes, images }) =>
        save(
          {
            status: workStep(work!, status),
            ...(dateLabel && { date }),
            ...((detailsOnlyWith ?? status) === status && { notes, images }),
          },
          work!,
        )
      }
    >
      {statuses ? <ChipEntry name="status" label="الحالة" options={statuses} keepsChoice /> : null}
      {dateLabel ? <DateEntry name="date" label={dateLabel} /> : null}
      <Details {...sheet} />
    </RecordForm>
  )
}

function Details({
  notes,
  photos,
  detailsOnlyWith,
}: Pick<ProgressSheetProps, 'notes' | 'photos' | 'detailsOnlyWith'>) {
  const status = useWatch({ name: 'status' })
  if (detailsOnlyWith && status !== detailsOnlyWith) return null
  return (
    <>
      <TextEntry
        name="notes"
        multiline
        label="ملاحظات"
        placeholder="ملاحظات (اختياري)"
        {...notes}
      />
      <PhotosEntry name="images" {...photos} />
    </>
  )
}
