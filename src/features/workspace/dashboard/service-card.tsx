import { Pressable } from 'react-native'
import { type AgriculturalService, SERVICE_TYPE_LABELS } from '@/features/services'
import { isOpen } from '@/features/work'
import { labelOf } from '@/lib/labels'
import type { Waiting } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { ActionButton } from '@/ui/action-button'
import { Card } from '@/ui/card'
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

const DASHBOARD_SERVICE_STATUS_LABELS: StatusTable = {
  ...DASHBOARD_TASK_STATUS_LABELS,
  scheduled: { label: 'مجدولة', variant: 'muted' },
  in_progress: { label: 'جارية', variant: 'accent' },
}

type ServiceCardProps = {
  service: Waiting<AgriculturalService>
  farm?: Pick<EmployeeDashboardFarm, 'name' | 'owner_name'>
  steps: ServiceSteps
}

export function ServiceCard({ service, farm, steps }: ServiceCardProps) {
  const { title, service_type: type, scheduled_date: date } = service
  const canReport = !useSupportMode().isSupportMode && isOpen(service)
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
      {unfolded ? <ServiceActions key={service.id} {...{ service, steps }} /> : null}
    </Card>
  )
}

function ServiceActions({ service, steps }: ServiceCardProps) {
  const { saving, uploading = false, updateStatus } = steps
  if (service.status !== 'in_progress') {
    return (
      <ActionButton
        color="info"
        label="▶ بدء التنفيذ"
        loading={saving}
        onPress={() => updateStatus('in_progress')}
      />
    )
  }
  if (!steps.confirming) {
    return (
      <ActionButton label="✓ إتمام الخدمة" onPress={() => steps.change({ confirming: true })} />
    )
  }
  return (
    <>
      <Text weight="semibold">هل تريد تأكيد إتمام هذه الخدمة؟</Text>
      <TaskImagesPicker
        label="صور إثبات الإنجاز (اختياري)"
        images={steps.images}
        onChange={steps.keepPhotos}
        uploads={{ busy: uploading, start: steps.upload }}
      />
      <Row>
        <ActionButton
          icon="check-circle"
          label="تأكيد الإتمام"
          loading={saving}
          disabled={uploading}
          onPress={() => updateStatus('completed')}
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
