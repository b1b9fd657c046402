/*
 * Shows one agricultural service of an employee as a card that unfolds into its next step: start,
 * then a question, then photos and the final confirmation. The card keeps no state of its own.
 * What is unfolded, being confirmed, added or on its way comes in through `steps`, and presses go
 * back the same way, so a card reused for another service shows that one's draft. The status of
 * the service picks the buttons, so a booked start moves the card on without further help.
 */
import { Pressable } from 'react-native'
import {
  type AgriculturalService,
  SERVICE_TYPE_LABELS,
  servicePhotoFolder,
} from '@/features/services'
import { isOpen, type KeptSheet, TASK_STATUS_LABELS } from '@/features/work'
import { labelOf } from '@/lib/labels'
import type { Waiting } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { ActionButton } from '@/ui/action-button'
import { Card } from '@/ui/card'
import { KeepsAtCamera } from '@/ui/forms/kept-form'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { TaskImagesPicker } from '@/ui/photos/task-images-picker'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import type { EmployeeDashboardFarm } from './dashboard'
import { DASHBOARD_TASK_STATUS_LABELS } from './task-card'
import type { ServiceSteps } from './use-service-steps'

/**
 * The later keys win: whatever the task labels hold for `scheduled` and `in_progress` is replaced
 * here.
 */
const DASHBOARD_SERVICE_STATUS_LABELS: StatusTable = {
  ...DASHBOARD_TASK_STATUS_LABELS,
  scheduled: { label: 'مجدولة', variant: 'muted' },
  in_progress: { label: TASK_STATUS_LABELS.in_progress, variant: 'accent' },
}

type ServiceCardProps = {
  service: Waiting<AgriculturalService>
  farm?: Pick<EmployeeDashboardFarm, 'name' | 'owner_name'>
  steps: ServiceSteps
}

export function ServiceCard({ service, farm, steps }: ServiceCardProps) {
  const { title, service_type: type, scheduled_date: date } = service
  // Support mode and closed work both lock the card: no chevron, no press, no actions. `isOpen`
  // counts only `completed` and `cancelled` as closed, so a service that is `overdue` can still be
  // reported.
  const canReport = !useSupportMode().isSupportMode && isOpen(service)
  // The draft may still say `unfolded` after a completion, as `withdraw` leaves that field alone.
  // Tied to `canReport`, the card folds anyway.
  const unfolded = canReport && !!steps.unfolded
  return (
    <Card role="group" aria-label={title} style={{ gap: 12 }}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={title}
        aria-expanded={unfolded}
        disabled={!canReport}
        onPress={() => steps.change({ unfolded: !unfolded })}
      >
        <Column>
          <Row>
            <Text weight="bold" size={15} numberOfLines={1} style={{ flex: 1 }}>
              {title}
            </Text>
            <StatusBadge of={DASHBOARD_SERVICE_STATUS_LABELS} status={service.status} />
            {canReport ? (
              <Icon name={unfolded ? 'chevron-up' : 'chevron-down'} color="mutedForeground" />
            ) : null}
          </Row>
          <Facts
            facts={[
              { icon: 'home', text: farm?.name, color: 'primary' },
              { icon: 'user', text: farm?.owner_name },
              { icon: 'tag', text: type && labelOf(SERVICE_TYPE_LABELS, type) },
              { icon: 'calendar', text: date && formatDate(date) },
            ]}
          />
          {service.waiting ? <WaitingBadge /> : null}
        </Column>
      </Pressable>
      {unfolded ? <ServiceActions key={service.id} service={service} steps={steps} /> : null}
    </Card>
  )
}

const photoWords = { label: 'صور إثبات الإنجاز (اختياري)' }

/** A card can't come back by itself after the phone has ended the app: this sheet takes its place. */
const completionSheet = (
  service: AgriculturalService,
): Omit<KeptSheet<AgriculturalService>, 'onClose'> => ({
  keptAs: 'service',
  work: { ...service, notes: service.completion_notes },
  firstStatus: 'completed',
  title: 'تأكيد إتمام الخدمة',
  photos: { ...photoWords, folder: servicePhotoFolder(service) },
  saveLabel: 'تأكيد الإتمام',
  cancellable: true,
})

function ServiceActions({ service, steps }: ServiceCardProps) {
  const { saving, sending } = steps
  // Reached only for open work, so this covers statuses such as `pending` and `scheduled`.
  if (service.status !== 'in_progress') {
    return (
      <ActionButton color="info" label="▶ بدء التنفيذ" loading={saving} onPress={steps.start} />
    )
  }
  // Completing takes two presses. This one only marks the draft and sends nothing; `withdraw`
  // takes the mark back, together with the photos.
  if (!steps.confirming) {
    return (
      <ActionButton label="✓ إتمام الخدمة" onPress={() => steps.change({ confirming: true })} />
    )
  }
  // Confirming is off while photos are on their way, because the completion writes only those
  // already sent. Cancelling is off while the write runs, because `withdraw` empties the draft
  // that the write was made from.
  return (
    <>
      <Text weight="semibold">هل تريد تأكيد إتمام هذه الخدمة؟</Text>
      <KeepsAtCamera
        open
        reopening={{ form: 'service', given: completionSheet(service) }}
        values={() => ({ images: steps.images })}
      >
        <TaskImagesPicker
          {...photoWords}
          images={steps.images}
          onChange={steps.keepPhotos}
          uploads={{ sending, send: steps.send }}
        />
      </KeepsAtCamera>
      <Row>
        <ActionButton
          icon="check-circle"
          label="تأكيد الإتمام"
          loading={saving}
          disabled={sending.length > 0}
          onPress={steps.complete}
        />
        <ActionButton
          icon="x"
          color="mutedForeground"
          label="إلغاء"
          disabled={saving}
          onPress={steps.withdraw}
        />
      </Row>
    </>
  )
}
