/*
 * Shows one service in a page sheet, with a footer button for its next step, and holds the sheet
 * that completes it. A pending or scheduled service is started directly through `report`; one in
 * progress first opens the completion sheet, whose save calls `report` too. Both sheets are
 * siblings and depend on the `service` passed in, so the parent decides what is shown and
 * `onClose` must clear it there. The modal's own state is just the id of the service being
 * completed.
 */
import { useState } from 'react'
import { ProgressSheet, workStep } from '@/features/work'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { Button } from '@/ui/button'
import { DetailRows } from '@/ui/detail-row'
import { reportFailure } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { PhotoStrip, photosOf } from '@/ui/photos/photo-strip'
import { WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { type AgriculturalService, completionSheetOf, useServiceWrites } from './service'
import { costOf, ServiceBadges } from './service-card'

/**
 * `title` also serves as the label of the photo entry in the completion sheet.
 */
const PROOF_WORDS = {
  title: 'إضافة صور إثبات',
  message: 'اختر المصدر',
  gallery: 'معرض الصور',
  camera: 'كاميرا',
  noGallery: 'يرجى السماح بالوصول إلى المعرض',
  noCamera: 'يرجى السماح بالوصول إلى الكاميرا',
  failure: 'فشل رفع الصورة، تحقق من الاتصال وحاول مجدداً',
}

type ServiceDetailModalProps = {
  service: Waiting<AgriculturalService> | undefined
  assigneeName?: string | null
  /** Whether the person may start and complete the service. */
  canExecute: boolean
  onClose: () => void
}

export function ServiceDetailModal({
  service,
  assigneeName,
  canExecute,
  onClose,
}: ServiceDetailModalProps) {
  const { report, isBusy } = useServiceWrites()
  // An id instead of a flag ties the open sheet to one service: with 'a' stored here and service
  // 'b' shown, the completion sheet is hidden. It is hidden without a service too, since
  // `undefined` differs from both null and 'a'.
  const [completingId, setCompletingId] = useState<string | null>(null)
  // Without a service its `work` is null, but the labels and the photo folder are still filled in,
  // so the sheet can be rendered at any time.
  const completion = completionSheetOf(service)

  // Picks the footer button from the status: in progress leads to completion, pending and
  // scheduled lead to a start, and anything else, such as completed or cancelled, gets no button.
  const step = (work: AgriculturalService) => {
    const { id, status } = work
    const loading = isBusy(id)
    if (status === 'in_progress') {
      // Nothing is saved by this press; it reveals the completion sheet, and the status changes
      // when that sheet is saved.
      return <Button label="✓ إتمام الخدمة" loading={loading} onPress={() => setCompletingId(id)} />
    }
    if (status !== 'pending' && status !== 'scheduled') return null
    const start = async () => {
      // Closes after a truthy result alone, so a start that failed leaves the service open for
      // another try. `workStep` is given the whole service, not just the new status.
      if (await reportFailure(report(id, { status: workStep(work, 'in_progress') }))) onClose()
    }
    return <Button label="▶ بدء التنفيذ" loading={loading} onPress={start} />
  }

  // The completion sheet stays mounted beside the page sheet and is switched by `hidden`, which
  // lets it keep typed text. Its `key` is the service's id, so another service starts with a fresh
  // sheet instead of inheriting that text. Its `work` also survives a status change while this
  // service is being completed, because the second half of the condition compares ids.
  return (
    <>
      <PageSheet
        visible={!!service}
        onClose={onClose}
        // Stays open while a start is saved: after that, `onClose` closes whatever service is open.
        canClose={!service || !isBusy(service.id)}
        title="تفاصيل الخدمة"
        footer={service && canExecute ? step(service) : null}
      >
        {service ? <Details service={service} assigneeName={assigneeName} /> : null}
      </PageSheet>
      <ProgressSheet
        key={service?.id}
        {...completion}
        hidden={service?.id !== completingId}
        cancellable
        // While the service is in progress, cancelling only hides the sheet, which keeps what was typed.
        work={
          service?.status === 'in_progress' || service?.id === completingId ? completion.work : null
        }
        firstStatus="completed"
        title="تأكيد إتمام الخدمة"
        photos={{
          ...completion.photos,
          label: PROOF_WORDS.title,
          limit: null,
          words: PROOF_WORDS,
        }}
        saveLabel="تأكيد الإتمام"
        save={(progress, { id }) => report(id, progress)}
        onSaved={onClose}
        onClose={() => setCompletingId(null)}
      />
    </>
  )
}

type DetailsProps = { service: Waiting<AgriculturalService>; assigneeName?: string | null }

/**
 * Lists the facts of the service, then a card for each text that isn't empty, then the photos if
 * there are any. The completion date is formatted only when set, so a missing one is passed on as
 * it is.
 */
function Details({ service, assigneeName }: DetailsProps) {
  const { completion_date } = service
  const photos = photosOf(service.images)
  // The keys are the card titles and also the React keys, so they must differ; their order here is
  // the order on screen.
  const texts = {
    الوصف: service.description,
    ملاحظات: service.notes,
    'ملاحظات الإتمام': service.completion_notes,
  }
  return (
    <>
      <Column>
        <Text weight="bold" size={18}>
          {service.title}
        </Text>
        <Row gap={6} wrap>
          <ServiceBadges service={service} />
          {service.waiting ? <WaitingBadge /> : null}
        </Row>
        <DetailRows
          rows={[
            { icon: 'home', label: 'المزرعة', value: service.farm_name },
            { icon: 'user', label: 'صاحب المزرعة', value: service.owner_name },
            { icon: 'map-pin', label: 'الموقع', value: service.location },
            { icon: 'user-check', label: 'الموظف المسؤول', value: assigneeName },
            { icon: 'calendar', label: 'تاريخ التنفيذ', value: formatDate(service.scheduled_date) },
            {
              icon: 'check-circle',
              label: 'تاريخ الإتمام',
              value: completion_date && formatDate(completion_date),
            },
            { icon: 'dollar-sign', label: 'التكلفة', value: costOf(service) },
          ]}
        />
      </Column>
      {Object.entries(texts).map(([title, text]) =>
        text ? (
          <TitledCard key={title} title={title}>
            <Text>{withNumbersInOrder(text)}</Text>
          </TitledCard>
        ) : null,
      )}
      {photos.length > 0 ? (
        <TitledCard title={`صور الإثبات (${photos.length})`}>
          <PhotoStrip images={photos} shown={9} size={92} />
        </TitledCard>
      ) : null}
    </>
  )
}
