export type TrashKind = {
  /** The name of the kind in the app's requests. */
  type: string
  table: string
  label: string
  /** The column that names a record. */
  name: string
  /** Records whose id is among `ids`, a query, can't be deleted for good. People read the `reason`. */
  protection?: { ids: string; reason: string }
}

const LIVE = 'archived_at is null'
const ON_LIVE_FARM = `farm_id in (select id from farms where ${LIVE})`

const OF_LIVE_ASSET = `asset_id in (select id from assets where ${LIVE})`

/** A query for the ids in these columns, of live rows or of those that meet the `condition`. */
const namedBy = (...places: [table: string, column: string, condition?: string][]) =>
  places
    .map(([table, column, condition = LIVE]) => `select ${column} from ${table} where ${condition}`)
    .join(' union ')

/**
 * The kinds in the bin, in the order in which it is emptied: records that protect another one are
 * deleted before it. Care tasks are missing, because the bin would also list those of archived months.
 */
export const TRASH_KINDS: TrashKind[] = [
  { type: 'farms', table: 'farms', label: 'مزرعة', name: 'name' },
  {
    type: 'farm_projects',
    table: 'farm_projects',
    label: 'مشروع',
    name: 'name',
    // Without the project, its records would count as the farm's own, and show hidden costs.
    protection: {
      ids: namedBy(['daily_records', 'project_id', 'true']),
      reason: 'لهذا المشروع سجلات يومية في دفاتر المزرعة، فلا يمكن حذفه نهائياً',
    },
  },
  { type: 'general_tasks', table: 'general_tasks', label: 'مهمة', name: 'title' },
  { type: 'agricultural_services', table: 'agricultural_services', label: 'خدمة', name: 'title' },
  { type: 'assets', table: 'assets', label: 'أصل', name: 'name' },
  {
    type: 'sales_opportunities',
    table: 'sales_opportunities',
    label: 'فرصة بيع',
    name: 'opportunity_code',
  },
  { type: 'offers', table: 'offers', label: 'عرض / فاتورة', name: 'offer_number' },
  { type: 'contracts', table: 'contracts', label: 'عقد', name: 'title' },
  { type: 'daily_workers', table: 'workers', label: 'عامل يومي', name: 'full_name' },
  {
    type: 'customers',
    table: 'customers',
    label: 'عميل',
    name: 'full_name',
    protection: {
      ids: namedBy(
        // Farms and contracts also when archived: they would be restored without their customer.
        ['farms', 'investor_id', 'true'],
        ['contracts', 'client_id', 'true'],
        ['offers', 'client_id'],
        ['sales_opportunities', 'customer_id'],
        ['investor_requests', 'customer_id', 'true'],
        ['subscriptions', 'customer_id', 'true'],
      ),
      reason: 'ما زالت لهذا العميل مزارع أو عقود أو سجلات أخرى، قائمة أو في سلة المحذوفات',
    },
  },
  {
    type: 'permanent_employees',
    table: 'employees',
    label: 'موظف',
    name: 'full_name',
    protection: {
      ids: namedBy(
        ['farms', 'assigned_engineer_id'],
        ['customers', 'assigned_employee_id'],
        ['employees', 'direct_manager_id'],
        ['assets', 'assigned_to'],
        ['contracts', 'assigned_to'],
        ['general_tasks', 'assigned_to'],
        ['agricultural_services', 'assigned_to'],
        ['monthly_care_tasks', 'assigned_to', `${LIVE} and ${ON_LIVE_FARM}`],
        ['care_program_tasks', 'assigned_to', ON_LIVE_FARM],
        ['farm_equipment', 'assigned_employee_id', ON_LIVE_FARM],
        ['farm_employees', 'employee_id', ON_LIVE_FARM],
        ['asset_custody_logs', 'from_employee', OF_LIVE_ASSET],
        ['asset_custody_logs', 'to_employee', OF_LIVE_ASSET],
      ),
      reason: 'ما زال هذا الموظف مذكوراً في مزارع أو مهام أو عُهد أصول قائمة',
    },
  },
  {
    type: 'branches',
    table: 'branches',
    label: 'فرع',
    name: 'name',
    protection: {
      ids: namedBy(
        ['profiles', 'branch_id', 'true'],
        ['employees', 'branch_id'],
        ['workers', 'branch_id'],
        ['customers', 'branch_id'],
        ['farms', 'branch_id'],
        ['general_tasks', 'branch_id'],
        ['agricultural_services', 'branch_id'],
        ['assets', 'branch_id'],
        ['contracts', 'branch_id'],
        ['offers', 'branch_id'],
        ['sales_opportunities', 'branch_id'],
      ),
      reason: 'ما زالت تتبع هذا الفرع مزارع أو موظفون أو سجلات أخرى قائمة',
    },
  },
]
