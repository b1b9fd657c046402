/*
 * Draws the cards of the two kinds of staff, employees and daily workers, on the same RecordCard.
 * Each card turns its record into a badge, a title and a list of facts, and offers editing and
 * archiving only when canManage is set. The employee card also opens on a press and loads
 * performance figures of its own, one request per card, once the employee is on the server. The
 * daily worker's card has no press handler and offers the logging of hours instead.
 */
import { leftToRight } from '@/lib/text/left-to-right'
import { isOnServer, useCardRecord, type Waiting } from '@/lib/records'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatMoney } from '@/ui/format'
import { IconButton } from '@/ui/icon-button'
import { CardTitle, EditAndArchive, Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { type DailyWorker, WORKER_STATUSES } from './daily-worker'
import {
  daysOfService,
  type Employee,
  EMPLOYEE_STATUSES,
  summaryFigures,
  summaryOptions,
} from './employee'

/**
 * Both cards take out the props they use by name and spread the rest into EditAndArchive. A prop
 * added here travels there too unless the card takes it out.
 */
type Managed = { canManage: boolean; onEdit: () => void; onArchive: () => void }

type EmployeeCardProps = Managed & {
  employee: Waiting<Employee>
  onPress: () => void
}

export function EmployeeCard(props: EmployeeCardProps) {
  const { employee, canManage, onPress, ...actions } = props
  // The fact below compares days with null instead of testing its truth, so a count of 0 is still
  // shown as a number of days.
  const days = daysOfService(employee.join_date)
  return (
    <RecordCard
      waiting={employee.waiting}
      badges={<StatusBadge of={EMPLOYEE_STATUSES} status={employee.status} />}
      actions={canManage && <EditAndArchive name={employee.full_name} {...actions} />}
      onPress={onPress}
    >
      <CardTitle title={employee.full_name} note={employee.employee_code} />
      <Facts
        facts={[
          { icon: 'briefcase', text: employee.role_title },
          { icon: 'layers', text: employee.department },
          { icon: 'git-branch', text: employee.branch?.name },
          { icon: 'phone', text: employee.phone && leftToRight(employee.phone) },
          {
            icon: 'calendar',
            text: days !== null && `${days} يوم في الشركة (منذ ${formatDate(employee.join_date)})`,
          },
          { icon: 'shield', text: employee.id_verified && 'تم التحقق من الهوية', color: 'success' },
          employee.user_id
            ? { icon: 'link', text: 'مرتبط بحساب رقمي', color: 'primary' }
            : { icon: 'user-x', text: 'لا يوجد حساب رقمي' },
        ]}
      />
      {isOnServer(employee) ? <Performance employeeId={employee.id} /> : null}
    </RecordCard>
  )
}

/**
 * A component of its own because a hook can't be called conditionally: EmployeeCard mounts it only
 * for an employee that is on the server, so the summary is not asked for with the id of one that
 * still waits.
 */
function Performance({ employeeId }: { employeeId: string }) {
  const { data: summary } = useCardRecord(summaryOptions(employeeId))
  const { completed, farms, customers, inProgress } = summaryFigures(summary)
  // The order of this array is the order in which the figures are handed to the tiles.
  return <FigureTiles narrow figures={[completed, farms, customers, inProgress]} />
}

type DailyWorkerCardProps = Managed & { worker: Waiting<DailyWorker>; onLog: () => void }

/**
 * The pay in the title depends on daily_rate alone, not on canManage, so a record must come
 * without the rate for whoever may not see it. Null and undefined both leave the plain title,
 * while a rate of 0 is shown as an amount.
 */
export function DailyWorkerCard({ worker, canManage, onLog, ...actions }: DailyWorkerCardProps) {
  return (
    <RecordCard
      waiting={worker.waiting}
      badges={<StatusBadge of={WORKER_STATUSES} status={worker.status} />}
      actions={
        canManage && (
          <>
            <IconButton
              icon="clock"
              size={18}
              color="primary"
              label={`تسجيل دوام ${worker.full_name}`}
              onPress={onLog}
            />
            <EditAndArchive name={worker.full_name} {...actions} />
          </>
        )
      }
    >
      <CardTitle
        title={worker.full_name}
        // Only managers see what a worker is paid.
        note={
          worker.daily_rate == null
            ? 'عامل يومي'
            : `عامل يومي — ${formatMoney(worker.daily_rate, CURRENCY_LABEL)}/يوم`
        }
        noteColor="accent"
      />
      <Facts
        facts={[
          { icon: 'git-branch', text: worker.branch?.name },
          { icon: 'phone', text: worker.phone && leftToRight(worker.phone) },
          { icon: 'credit-card', text: worker.national_id },
        ]}
      />
    </RecordCard>
  )
}
