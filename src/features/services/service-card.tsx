/*
 * Draws a service as a list card and prepares the parts of it that other views share. The detail
 * modal reuses the cost text and the badges, and the form labels its cost entry with the same
 * symbol rule. A service should therefore arrive with its farm's name, owner and currency already
 * joined, as `useServices` does.
 */
import type { ReactNode } from 'react'
import { SERVICE_TYPE_LABELS } from '@/features/work'
import { labelOf } from '@/lib/labels'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { getCurrencySymbol, UNKNOWN_CURRENCY } from '@/lib/currencies'
import { formatDate, formatMoney } from '@/ui/format'
import { photosOf } from '@/ui/photos/photo-strip'
import { Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { type AgriculturalService, SERVICE_STATUS_CONFIG } from './service'

/**
 * A linked farm without a known currency must not pass for the default one, so `undefined`
 * together with a `farm_id` gives the unknown symbol. A service without a farm goes to
 * `getCurrencySymbol` even when `currency` is undefined.
 */
export const costSymbol = ({ farm_id, currency }: Partial<AgriculturalService>) =>
  farm_id && currency === undefined ? UNKNOWN_CURRENCY : getCurrencySymbol(currency)

/**
 * A cost of 0 is formatted like any other; null, undefined and an empty text give `false` instead
 * of a text.
 */
export const costOf = ({ cost, ...service }: AgriculturalService) =>
  cost != null && cost !== '' && formatMoney(cost, costSymbol(service))

export const ServiceBadges = ({ service }: { service: AgriculturalService }) => (
  <>
    <StatusBadge of={SERVICE_STATUS_CONFIG} status={service.status} />
    {service.service_type ? (
      <Badge
        size="sm"
        variant="primary"
        label={labelOf(SERVICE_TYPE_LABELS, service.service_type)}
      />
    ) : null}
  </>
)

type ServiceCardProps = {
  service: Waiting<AgriculturalService>
  assigneeName?: string | null
  actions: ReactNode
  onPress: () => void
}

export function ServiceCard({ service, assigneeName, ...card }: ServiceCardProps) {
  const photos = photosOf(service.images).length
  return (
    <RecordCard {...card} waiting={service.waiting} badges={<ServiceBadges service={service} />}>
      <Text weight="bold" size={15}>
        {service.title}
      </Text>
      <Facts
        facts={[
          { icon: 'home', text: service.farm_name, color: 'primary' },
          { icon: 'user', text: service.owner_name },
          { icon: 'map-pin', text: service.location },
        ]}
      />
      <Facts
        facts={[
          { icon: 'user-check', text: assigneeName, color: 'primary' },
          { icon: 'calendar', text: formatDate(service.scheduled_date) },
          { icon: 'dollar-sign', text: costOf(service) },
          { icon: 'image', text: photos > 0 && `${photos} صورة` },
        ]}
      />
    </RecordCard>
  )
}
