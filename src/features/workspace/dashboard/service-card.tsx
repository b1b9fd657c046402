import { Pressable } from 'react-native'
import {
  type AgriculturalService,
  SERVICE_TYPE_LABELS,
  servicePhotoFolder,
  useServiceWrites,
} from '@/features/services'
import { isOpen } from '@/features/work'
import { labelOf } from '@/lib/labels'
import type { Waiting } from '@/lib/records'
import { useSupportMode } from '@/lib/support-mode'
import { Card } from '@/ui/card'
import { reportFailure } from '@/ui/dialogs'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { photosOf } from '@/ui/photos/photo-strip'
import { TaskImagesPicker } from '@/ui/photos/task-images-picker'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { StatusBadge, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { useValidity } from '@/ui/use-validity'
import { ActionButton } from '../action-button'
import type { EmployeeDashboardFarm, ShowBooked } from './dashboard'
import { DASHBOARD_TASK_STATUS } from './task-card'

const DASHBOARD_SERVICE_STATUS: StatusTable = {
  ...DASHBOARD_TASK_STATUS,
  scheduled: { label: 'مجدولة', variant: 'muted' },
  in_progress: { label: 'جارية', variant: 'accent' },
}

/** How far somebody has come on a service's card. Its photos are the stored ones until they change. */
export type ServiceDraft = { unfolded?: boolean; confirming?: boolean; images?: string[] }

type ServiceCardProps = {
  service: Waiting<AgriculturalService>
  farm?: Pick<EmployeeDashboardFarm, 'name' | 'owner_name'>
  /** Kept by the list under the service's id, since the card is used again for others. */
  draft: ServiceDraft
  onDraft: (change: ServiceDraft) => void
  onBooked: ShowBooked
}

export function ServiceCard(props: ServiceCardProps) {
  const { service, farm, draft, onDraft } = props
  const { title, service_type: type, scheduled_date: date } = service
  const canReport = !useSupportMode().isSupportMode && isOpen(service)
  const unfolded = canReport && !!draft.unfolded
  return (
    <Card role="group" aria-label={title} style={{ gap: 12 }}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={title}
        aria-expanded={unfolded}
        disabled={!canReport}
        onPress={() => onDraft({ unfolded: !unfolded })}
      >
        <Column>
          <Row>
            <Text weight="bold" size={15} numberOfLines={1} style={{ flex: 1 }}>
              {title}
            </Text>
            <StatusBadge of={DASHBOARD_SERVICE_STATUS} status={service.status} />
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
      {unfolded ? <ServiceActions key={service.id} {...props} /> : null}
    </Card>
  )
}

function ServiceActions({ service, draft, onDraft, onBooked }: ServiceCardProps) {
  const { report, isBusy } = useServiceWrites()
  const photos = useValidity()
  const loading = isBusy(service.id)
  const withdraw = () => onDraft({ confirming: false, images: undefined })

  const updateStatus = async (status: string) => {
    const write = report(service.id, { status, images: draft.images })
    await onBooked((await write).data)
    if (await reportFailure(write, 'فشل تحديث حالة الخدمة')) withdraw()
  }

  if (service.status !== 'in_progress') {
    return (
      <ActionButton
        icon="play"
        color="info"
        label="▶ بدء التنفيذ"
        loading={loading}
        onPress={() => updateStatus('in_progress')}
      />
    )
  }
  if (!draft.confirming) {
    return (
      <ActionButton
        icon="check-circle"
        label="✓ إتمام الخدمة"
        onPress={() => onDraft({ confirming: true })}
      />
    )
  }
  return (
    <>
      <Text weight="semibold">هل تريد تأكيد إتمام هذه الخدمة؟</Text>
      <TaskImagesPicker
        label="صور إثبات الإنجاز (اختياري)"
        folder={servicePhotoFolder(service)}
        images={draft.images ?? photosOf(service.images)}
        onChange={(images) => onDraft({ images })}
        onValidity={photos.report('images')}
      />
      <Row>
        <ActionButton
          icon="check-circle"
          label="تأكيد الإتمام"
          loading={loading}
          disabled={!photos.ok}
          onPress={() => updateStatus('completed')}
        />
        <ActionButton
          icon="x"
          color="mutedForeground"
          label="إلغاء"
          disabled={loading}
          onPress={withdraw}
        />
      </Row>
    </>
  )
}
