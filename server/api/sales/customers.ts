import { ADMIN_LIKE_ROLES, CUSTOMER_ROLES } from '../../../src/lib/roles'
import { type Db, isCustomer, refuse } from '../request/context'
import { refuseSecondLink } from '../people/second-link'
import { recordRoutes } from '../records/record-routes'

/** The app offers to delete the login with its customer, so it can't be that of an employee. */
async function refuseStaffAccount(db: Db, id: unknown) {
  const staff = await db.row(
    `select from profiles where id = $1 and (role = any($2)) is not true`,
    [id, CUSTOMER_ROLES],
  )
  if (staff) refuse(400, 'لا يُربط العميل إلا بحساب عميل / مستثمر')
}

/** Takes the login from an archived customer, who would otherwise share it with the next one. */
async function releaseLogin(db: Db, login: unknown) {
  await refuseSecondLink(db, 'customers', login)
  await db.rows(`update customers set user_id = null where user_id = $1`, [login])
}

/** What customers read of themselves: nothing that the staff note on them. */
const OWN_FIELDS = [
  ...['id', 'customer_code', 'full_name', 'phone', 'email', 'country', 'city', 'user_id'],
  ...['created_at', 'updated_at'],
]

export const customers = recordRoutes({
  table: 'customers',
  redact: (customer, caller) =>
    isCustomer(caller)
      ? Object.fromEntries(OWN_FIELDS.map((name) => [name, customer[name]]))
      : customer,
  search: ['full_name', 'customer_code', 'phone'],
  filters: ['type', 'status', 'branch_id'],
  fields: [
    ...['customer_code', 'full_name', 'phone', 'email', 'country', 'city', 'type', 'status'],
    ...['service_type', 'service_status', 'branch_id', 'assigned_employee_id', 'source'],
    ...['last_contact_date', 'notes', 'user_id'],
  ],
  links: { branch_id: 'branches', assigned_employee_id: 'employees', user_id: 'profiles' },
  writers: ADMIN_LIKE_ROLES,
  code: { column: 'customer_code', prefix: 'CLT' },
  prepare: async (body, context, stored) => {
    const { db } = context.var
    if (body.user_id && body.user_id !== stored?.user_id) {
      await refuseStaffAccount(db, body.user_id)
      await releaseLogin(db, body.user_id)
    }
    return body
  },
})
