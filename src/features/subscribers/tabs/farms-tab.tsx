/*
 * Reads the farms of one subscriber and shows them as cards under a heading with their total.
 * Pressing a card stores the farm's id, and the opened farm is looked up by that id in the current
 * rows, so it follows later reads. Writes to farm paths are merged into the rows by applyWrite,
 * which is how a card comes to show its waiting badge. The opened farm is rendered inside
 * SubscribersFarm, which receives the subscription's id.
 */
import { useState } from 'react'
import { FARM_LIST_STATUS_LABELS, type ListedFarm, placeOf } from '@/features/farm-records'
import { OpenedFarm } from '@/features/farms'
import { apiGet } from '@/lib/api'
import { labelOf } from '@/lib/labels'
import { atLineStart } from '@/lib/text/left-to-right'
import { useRecord, withWaitingChange } from '@/lib/records'
import { SubscribersFarm } from '@/lib/subscribers-farm'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { formatDate, formatQuantity } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { Facts, WaitingBadge } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { subscriberPath } from '../subscriber-account'
import { TabHeading } from './tab-heading'

/**
 * A status that isn't listed here, or a farm without one, gets the slate colour in FarmCard.
 */
const STATUS_COLORS: Record<string, string> = {
  active: HUES.green,
  under_management: HUES.azure,
  suspended: HUES.amber,
  completed: HUES.azure,
  archived: '#94a3b8',
  paused: HUES.brightAmber,
}

const SUBSCRIBER_FARM_FLOW_LABELS = {
  establish: 'تأسيس',
  manage: 'إدارة',
  care: 'رعاية',
  mixed: 'مختلط',
  livestock: 'ماشية',
}

/**
 * Both fields are optional: without data the list has no rows, and without a total the heading
 * shows 0.
 */
type Farms = { data?: ListedFarm[]; total?: number }

export function SubscriptionFarmsTab({ subscriptionId }: { subscriptionId: string }) {
  // The answer is taken out under its own name, and the rest of the reading goes to RecordList as
  // it is, with the rows added.
  const { data: answer, ...reading } = useRecord<Farms>({
    key: ['subscription-farms', subscriptionId],
    read: () => apiGet(`${subscriberPath(subscriptionId)}/farms`),
    // Only paths below /farms/ can touch these rows. For other writes the same object is returned,
    // so nothing is rebuilt.
    applyWrite: (farms, write) =>
      write.path.startsWith('/farms/')
        ? { ...farms, data: farms.data?.map((farm) => withWaitingChange('/farms', farm, write)) }
        : farms,
  })
  // Empty until the first answer. The heading tests the answer instead, so it shows no count
  // before then, not a count of 0.
  const farms = answer?.data ?? []
  // The id is enough, because useOpenRow finds the farm in the rows. Null means that no farm is
  // open.
  const [openedId, setOpenedId] = useState<string | null>(null)
  return (
    <>
      <RecordList
        list={{ ...reading, rows: farms }}
        header={
          <Column style={{ marginBottom: 12 }}>
            <TabHeading title="المزارع" count={answer && (answer.total ?? 0)} />
          </Column>
        }
        empty={{ icon: 'map', title: 'لا توجد مزارع لهذا المشترك بعد' }}
        card={(farm) => <FarmCard farm={farm} onPress={() => setOpenedId(farm.id)} />}
      />
      <SubscribersFarm subscriptionId={subscriptionId}>
        <OpenedFarm farm={useOpenRow(farms, openedId) ?? null} onClose={() => setOpenedId(null)} />
      </SubscribersFarm>
    </>
  )
}

function FarmCard({ farm, onPress }: { farm: ListedFarm; onPress: () => void }) {
  // The two numbers treat zero differently below: an area of 0 is still shown, because only null
  // and undefined are left out, while 0 projects shows no badge. A count of 1 takes the singular
  // word and 2 or more the plural.
  const { area_total: area, project_count: projects } = farm
  // The establishment date wins, and the start of management stands in when it is missing. With
  // neither, the calendar fact has no text.
  const since = farm.establishment_date || farm.management_start_date
  const flow = labelOf(SUBSCRIBER_FARM_FLOW_LABELS, farm.flow_type)
  return (
    <Card padding={12} onPress={onPress} style={{ gap: 6 }}>
      <Row>
        <Column grow>
          <Text size={12} color="mutedForeground">
            {`${atLineStart(farm.farm_code || '—')} · ${flow}`}
          </Text>
        </Column>
        <Badge
          size="sm"
          label={labelOf(FARM_LIST_STATUS_LABELS, farm.status)}
          color={STATUS_COLORS[farm.status ?? ''] ?? HUES.slate}
        />
        <Icon name="chevron-left" size={18} color="mutedForeground" />
      </Row>
      <Text weight="bold" size={16}>
        {farm.name}
      </Text>
      <Facts
        facts={[
          { icon: 'user', text: farm.owner_name },
          { icon: 'map-pin', text: placeOf(farm, '، ') },
          { icon: 'maximize', text: area != null && formatQuantity(area, 'دونم') },
          { icon: 'calendar', text: since && formatDate(since) },
        ]}
      />
      {projects ? (
        <Badge
          size="sm"
          variant="primary"
          label={`${projects} ${projects === 1 ? 'مشروع' : 'مشاريع'}`}
        />
      ) : null}
      {farm.waiting ? <WaitingBadge /> : null}
    </Card>
  )
}
