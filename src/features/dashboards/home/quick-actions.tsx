/*
 * Lists shortcuts for the user's role and drops those that can't be used at the moment. An action
 * names either a screen, which is opened through the route opener, or the ADD_FARM mark, which
 * calls back to the parent so that it can show the forms over the dashboard.
 */
import type { Role } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useSupportMode } from '@/lib/support-mode'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import type { IconName } from '@/ui/icon'
import { LinkRows } from '@/ui/lists/link-rows'
import { ListBlock } from '@/ui/sections/block-parts'

/**
 * A symbol can't equal a screen name, so this mark is never taken for a route.
 */
const ADD_FARM = Symbol()

type Action = [icon: IconName, label: string, opens: string | typeof ADD_FARM]

const addFarm: Action = ['plus-circle', 'إضافة مزرعة', ADD_FARM]
const notify: Action = ['send', 'إرسال إشعار', 'send-notification']
const users: Action = ['shield', 'إدارة المستخدمين', 'users']
const reports: Action = ['bar-chart-2', 'التقارير', 'reports']

const inTheField: Action[] = [
  ['check-circle', 'مهامي', 'my-tasks'],
  ['map', 'المزارع', 'farms'],
  ['list', 'المهام العامة', 'tasks'],
]

const ofCustomers: Action[] = [
  ['map', 'مزارعي', 'investor-farms'],
  ['inbox', 'طلباتي', 'investor-requests'],
  ['file-text', 'عقودي', 'contracts'],
]

/**
 * A role may be missing here; QuickActions then draws nothing. Order in a list is the order on the
 * screen.
 */
const ACTIONS: { [Of in Role]?: Action[] } = {
  super_admin: [addFarm, notify, users, reports],
  admin: [
    ['plus-circle', 'إضافة مشروع (مزرعة)', ADD_FARM],
    ['tool', 'إضافة خدمة', 'services'],
    ['user-plus', 'إضافة موظف', 'employees'],
    reports,
  ],
  farm_manager: [addFarm, users, notify, reports],
  branch_manager: [
    ['map', 'مزارع الفرع', 'farms'],
    ['users', 'موظفو الفرع', 'employees'],
    ['list', 'المهام', 'tasks'],
    ['tool', 'الخدمات الزراعية', 'services'],
    ['package', 'الأصول والمعدات', 'assets'],
  ],
  field_supervisor: inTheField,
  engineer: inTheField,
  investor: ofCustomers,
  client: ofCustomers,
  sales_agent: [
    ['user-plus', 'إضافة عميل', 'customers'],
    ['tag', 'إنشاء عرض سعر', 'offers'],
    ['trending-up', 'خط المبيعات', 'sales'],
    ['user-check', 'العملاء', 'customers'],
  ],
  contracts_officer: [
    ['file-plus', 'إنشاء عقد جديد', 'contracts'],
    ['tag', 'إنشاء عرض / فاتورة', 'offers'],
    ['user-check', 'العملاء والمستثمرون', 'customers'],
  ],
}

/** The role's actions, without those that this person may not take. */
export function QuickActions({ onAddFarm }: { onAddFarm: () => void }) {
  const { role } = useAuth()
  const { isSupportMode } = useSupportMode()
  const openerFor = useRouteOpener()
  const rows = (ACTIONS[role as Role] ?? []).flatMap(([icon, label, opens]) => {
    // Adding a farm is withheld in support mode. For a screen, the opener decides: if it gives no
    // handler, the row is dropped by returning an empty array to flatMap.
    const onPress = opens === ADD_FARM ? !isSupportMode && onAddFarm : openerFor(`/(app)/${opens}`)
    return onPress ? [{ icon, label, onPress }] : []
  })
  // Avoids a title with no rows under it, as when the role is unknown or its actions were all
  // dropped.
  if (rows.length === 0) return null
  return (
    <ListBlock title="إجراءات سريعة">
      <LinkRows rows={rows} />
    </ListBlock>
  )
}
