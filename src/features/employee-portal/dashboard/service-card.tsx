/*
 * Shows one service and lets the employee report progress on it in two steps. An unfolded
 * `ServiceCard` offers the next step: starting is written at once, while completing only calls
 * `onComplete`, and the write is left to `CompletionSheet`. Both writes go through
 * `useServiceWrites` and share one failure message.
 */
import { Pressable } from 'react-native'
import { type AgriculturalService, completionSheetOf, useServiceWrites } from '@/features/services'
import {
  isOpen,
  ProgressSheet,
  SERVICE_TYPE_LABELS,
  TASK_STATUS_LABELS,
  workStep,
} from '@/features/work'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { ActionButton } from '@/ui/action-button'
import { Card } from '@/ui/card'
import { withWhatFailed, reportFailure } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import type { EmployeeDashboardFarm } from './dashboard'
import { DASHBOARD_TASK_STATUS_LABELS } from './task-card'

/**
 * Builds on the task labels, so that most statuses read alike on both kinds of card. 'scheduled'
 * is added, and 'in_progress' takes its wording from the shared work labels instead of the
 * dashboard's own.
 */
const DASHBOARD_SERVICE_STATUS_LABELS: StatusTable = {
  ...DASHBOARD_TASK_STATUS_LABELS,
  scheduled: { label: 'مجدولة', variant: 'muted' },
  in_progress: { label: TASK_STATUS_LABELS.in_progress, variant: 'accent' },
}

type ServiceCardProps = {
  service: Waiting<AgriculturalService>
  /**
   * Without a farm, the card falls back to the service's own `farm_name` and has no owner to show.
   */
  farm?: Pick<EmployeeDashboardFarm, 'name' | 'owner_name'>
  isUnfolded: boolean
  onToggle: () => void
  onComplete: () => void
}

export function ServiceCard({ service, farm, isUnfolded, onToggle, onComplete }: ServiceCardProps) {
  const { title, description, notes, service_type: type, scheduled_date: date } = service
  // When this is false, the card can't be pressed and shows neither the arrow nor the next step.
  const canReport = !useSupportMode().isSupportMode && isOpen(service)
  // `isUnfolded` alone isn't enough: a service completed while unfolded is no longer open, so its
  // step must go even if the parent still passes true. The arrow and `aria-expanded` follow this
  // value as well.
  const showsNextStep = canReport && isUnfolded
  return (
    <Card role="group" aria-label={title} style={{ gap: 12 }}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={title}
        aria-expanded={showsNextStep}
        disabled={!canReport}
        onPress={onToggle}
      >
        <Column>
          <Row>
            <Text weight="bold" size={15} style={{ flex: 1 }}>
              {title}
            </Text>
            <StatusBadge of={DASHBOARD_SERVICE_STATUS_LABELS} status={service.status} />
            {canReport ? (
              <Icon name={showsNextStep ? 'chevron-up' : 'chevron-down'} color="mutedForeground" />
            ) : null}
          </Row>
          <Facts
            facts={[
              { icon: 'home', text: farm?.name ?? service.farm_name, color: 'primary' },
              { icon: 'user', text: farm?.owner_name },
              { icon: 'map-pin', text: service.location },
              { icon: 'tag', text: type && labelOf(SERVICE_TYPE_LABELS, type) },
              { icon: 'calendar', text: date && formatDate(date) },
            ]}
          />
          {service.waiting ? <WaitingBadge /> : null}
        </Column>
      </Pressable>
      {description ? <Text size={13}>{withNumbersInOrder(description)}</Text> : null}
      <Facts facts={[{ icon: 'message-square', text: withNumbersInOrder(notes) }]} />
      {showsNextStep ? <NextStep service={service} onComplete={onComplete} /> : null}
    </Card>
  )
}

const FAILED = 'فشل تحديث حالة الخدمة'

/**
 * Work in progress offers completion; any other status that reaches this point offers the start.
 */
function NextStep({ service, onComplete }: Pick<ServiceCardProps, 'service' | 'onComplete'>) {
  const { report, isBusy } = useServiceWrites()
  if (service.status === 'in_progress')
    return <ActionButton label="✓ إتمام الخدمة" onPress={onComplete} />
  // The status to write is worked out from the service as it stands. Nothing waits for the result:
  // a failure goes to `reportFailure`, and the button shows the running write through `isBusy` for
  // this service's id.
  const start = () => report(service.id, { status: workStep(service, 'in_progress') })
  return (
    <ActionButton
      color="info"
      label="▶ بدء التنفيذ"
      loading={isBusy(service.id)}
      onPress={() => void reportFailure(start(), FAILED)}
    />
  )
}

type CompletionSheetProps = { service: AgriculturalService | null; onClose: () => void }

/**
 * `service` is null while nothing is being completed, so `save` takes the id from the record that
 * the sheet hands it.
 */
export function CompletionSheet({ service, onClose }: CompletionSheetProps) {
  const { report } = useServiceWrites()
  return (
    <ProgressSheet
      {...completionSheetOf(service)}
      firstStatus="completed"
      title="هل تريد تأكيد إتمام هذه الخدمة؟"
      saveLabel="تأكيد الإتمام"
      cancellable
      save={(progress, { id }) => withWhatFailed(report(id, progress), FAILED)}
      onClose={onClose}
    />
  )
}
