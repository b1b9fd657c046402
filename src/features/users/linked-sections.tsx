/*
 * Draws the records that belong to a login account: the farms of its customer, or the tasks of its
 * employee. Both sections read through useLinked, which asks for a path below the user's own, and
 * both draw their entries as a LinkedRow. The farm section also passes a function that works farm
 * writes into the answer, while the task section shows the answer as it came.
 */
import { FARM_STATUS_LABELS, farmTypeOf, FLOW_TYPE_LABELS } from '@/features/farm-records'
import { TASK_STATUS_LABELS } from '@/features/work'
import { apiGet } from '@/lib/api'
import { labelOf } from '@/lib/labels'
import { leftToRight } from '@/lib/text/left-to-right'
import { type RecordOptions, useRecord, type UnseenWrite, withWaitingWrite } from '@/lib/records'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { EmptyState } from '@/ui/states/empty-state'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Icon, type IconName } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { Loaded } from '@/ui/states/loaded'
import { CardTitle } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'

type LinkedFarm = {
  id: string
  name: string
  city: string | null
  flow_type: string
  status: string
}

/**
 * A null customer means that no customer is linked to the account, which is a different case from
 * a customer without farms. The section below has an empty text for each.
 */
type LinkedFarms = {
  customer: { full_name: string; customer_code: string } | null
  farms?: LinkedFarm[]
}

type LinkedTasks = {
  stats?: Record<'total' | 'pending' | 'inProgress' | 'completed', number>
  tasks?: {
    id: string
    title: string
    status: string
    priority: string | null
    farm: { name: string } | null
    due_date: string | null
  }[]
}

/**
 * The key holds both the account and the path, so two accounts, or two lists of one account, never
 * share an entry. T is the caller's claim about the answer and is not checked here. The comma in
 * `<T,>` keeps the TSX parser from reading it as a tag.
 */
const useLinked = <T,>(userId: string, path: string, applyWrite?: RecordOptions<T>['applyWrite']) =>
  useRecord({
    key: ['user', userId, path],
    read: () => apiGet<T>(`/users/${userId}/${path}`),
    applyWrite,
  })

/**
 * Works on a bare list of farms, so withOwnWrite hands it `farms` and puts the result back beside
 * `customer`.
 */
const withFarmWrite = withWaitingWrite<LinkedFarm>({ path: '/farms', fallbacks: {} })

/** The answer lacks the customer's id, so only the server can tell which new farms are theirs. */
const withOwnWrite = (linked: LinkedFarms, write: UnseenWrite) =>
  write.method === 'POST' || !linked.farms
    ? linked
    : { ...linked, farms: withFarmWrite(linked.farms, write) }

/**
 * Everything in the reading except `data` goes on to the list unchanged, with the farms as its
 * rows. The customer's card stands in the header, so it shows even when there are no farms.
 */
export function InvestorFarmsSection({ userId }: { userId: string }) {
  const { data, ...reading } = useLinked<LinkedFarms>(userId, 'investor-farms', withOwnWrite)
  // Before the first answer `data` is undefined, and the two fallbacks let the list render with no
  // customer and no rows.
  const { customer, farms = [] } = data ?? {}
  return (
    <RecordList
      list={{ ...reading, rows: farms }}
      header={
        <Column gap={12} style={{ marginBottom: 12 }}>
          <Heading title="مزارع العميل / المستثمر" />
          {customer ? (
            <Card elevation="none" style={{ backgroundColor: Colors.light.successLight }}>
              <CardTitle
                title={customer.full_name}
                note={`كود العميل: ${leftToRight(customer.customer_code)}`}
              />
            </Card>
          ) : null}
        </Column>
      }
      empty={
        customer
          ? { icon: 'map-pin', title: 'لا توجد مزارع مرتبطة بهذا العميل / المستثمر' }
          : {
              icon: 'user-x',
              title: 'لا يوجد حساب عميل / مستثمر مرتبط بهذا المستخدم.',
              description:
                'أضف العميل / المستثمر من قسم العملاء / المستثمرون وأسند له هذا المستخدم.',
            }
      }
      card={({ name, city, flow_type, status }) => (
        <LinkedRow
          icon="map-pin"
          color="primary"
          title={name}
          facts={[
            city,
            FLOW_TYPE_LABELS[farmTypeOf(flow_type)],
            labelOf(FARM_STATUS_LABELS, status),
          ]}
        />
      )}
    />
  )
}

/**
 * Limits the rows, not the figures: the tiles take their numbers from `stats`. With 20 tasks in
 * the answer, the first 8 are drawn in the order they came, and the total is still the server's.
 */
const SHOWN_TASKS = 8

/**
 * A priority without an entry here, such as `normal`, gets the `border` colour in its row.
 */
const PRIORITY_COLORS: Record<string, string> = {
  critical: HUES.darkBrown,
  urgent: HUES.darkBrown,
  high: HUES.red,
  medium: HUES.amber,
  low: HUES.green,
}

/**
 * Adds `done` as a second name for a completed task, so both statuses show the same label.
 */
const STATUS_LABELS = { ...TASK_STATUS_LABELS, done: TASK_STATUS_LABELS.completed }

/**
 * `stats` and `tasks` are handled apart because either can be missing. Without `stats` the tiles
 * are left out, and missing tasks count as an empty list, which brings up the empty state.
 */
export function EmployeeTasksSection({ userId }: { userId: string }) {
  const linked = useLinked<LinkedTasks>(userId, 'tasks')
  return (
    <TabPage>
      <Heading title="المهام المعيّنة" />
      <Loaded record={linked} inline>
        {({ stats, tasks = [] }) => (
          <>
            {stats ? (
              <FigureTiles
                narrow
                figures={[
                  { label: 'الكل', value: stats.total, color: 'primary' },
                  { label: 'معلقة', value: stats.pending, color: HUES.amber },
                  { label: 'جارية', value: stats.inProgress, color: HUES.sky },
                  { label: 'مكتملة', value: stats.completed, color: HUES.green },
                ]}
              />
            ) : null}
            {tasks.length === 0 ? (
              <EmptyState icon="check-circle" title="لا توجد مهام معيّنة" />
            ) : null}
            {tasks.slice(0, SHOWN_TASKS).map(({ id, title, status, priority, farm, due_date }) => (
              <LinkedRow
                key={id}
                icon="flag"
                color={PRIORITY_COLORS[priority ?? ''] ?? 'border'}
                title={title}
                facts={[
                  labelOf(STATUS_LABELS, status),
                  farm?.name,
                  due_date && formatDate(due_date),
                ]}
              />
            ))}
          </>
        )}
      </Loaded>
    </TabPage>
  )
}

type LinkedRowProps = {
  icon: IconName
  /**
   * Callers pass either a colour name such as `primary` or a value from HUES.
   */
  color: string
  title: string
  /**
   * Callers may pass gaps as they are. Null, undefined and empty facts are dropped before joining,
   * so `[null, 'A', 'B']` becomes "A · B" without a stray separator.
   */
  facts: (string | null | undefined)[]
}

const LinkedRow = ({ icon, color, title, facts }: LinkedRowProps) => (
  <Card padding={12} elevation="none">
    <Row gap={10}>
      <Icon name={icon} size={18} color={color} />
      <Column grow gap={0}>
        <Text weight="semibold">{title}</Text>
        <Text size={12} color="mutedForeground">
          {facts.filter(Boolean).join(' · ')}
        </Text>
      </Column>
    </Row>
  </Card>
)
