/*
 * Creates the demonstration accounts, each as a login in `auth.users` and a profile with the same
 * id. `seedAccounts` runs first; `linkAccounts` needs its accounts as well as the employees and
 * customers that are seeded in between. `setDemoPassword` works on the finished logins and puts a
 * real hash in place of the text they are created with.
 */
import type { PGlite, Transaction } from '@electric-sql/pglite'
import { DEMO_PASSWORD } from './demo-password'
import { seedId, insert } from './rows'

/**
 * The id follows from `name` and not from `role`, so two accounts can share a role: `subscriber`
 * is a `farm_manager` too. Without `company` the record has no `subscription_id` at all.
 */
export const person = (
  name: string,
  role: string,
  full_name: string,
  phone: string,
  company: { subscription_id?: string } = {},
) => ({
  id: seedId(`account ${name}`),
  email: `${name}@tarvio.test`,
  role,
  full_name,
  phone,
  ...company,
})

/** One login account for each role, and one of a subscriber company. */
const people = [
  person('super_admin', 'super_admin', 'عبد الرحمن الزهراني', '+966501110001'),
  person('admin', 'admin', 'سارة القحطاني', '+966501110002'),
  person('branch_manager', 'branch_manager', 'ماجد العتيبي', '+966501110003'),
  person('farm_manager', 'farm_manager', 'يوسف الحربي', '+966501110004'),
  person('engineer', 'engineer', 'ليلى الشمري', '+966501110005'),
  person('field_supervisor', 'field_supervisor', 'خالد الدوسري', '+966501110006'),
  person('employee', 'employee', 'حسن المالكي', '+966501110007'),
  person('sales_agent', 'sales_agent', 'نورة السبيعي', '+966501110008'),
  person('contracts_officer', 'contracts_officer', 'فهد الغامدي', '+966501110009'),
  person('investor', 'investor', 'عبد الله الراشد', '+966501110010'),
  person('client', 'client', 'منى الخالدي', '+966501110011'),
  person('subscriber', 'farm_manager', 'سلطان الهاجري', '+966501110012', {
    subscription_id: seedId('subscription oasis'),
  }),
]

/**
 * Kept out of `people`, so that the list shown at the start doesn't offer a login that is
 * deactivated.
 */
const former = person('former', 'employee', 'عادل البلوي', '+966501110013')

/**
 * `replace` changes only the first underscore, which is enough for these roles: `super_admin`
 * becomes `super admin`.
 */
export const demoAccounts = people.map(({ email, role, subscription_id }) => ({
  email,
  label: subscription_id ? 'subscriber company' : role.replace('_', ' '),
}))

/**
 * Every login gets the same text as its password. `setDemoPassword` relies on that, since it
 * changes the accounts whose value occurs more than once.
 */
export async function seedLogins(db: Transaction, logins: ReturnType<typeof person>[]) {
  await db.query(
    `insert into auth.users
       (id, email, encrypted_password, email_confirmed_at, raw_app_meta_data, raw_user_meta_data)
     select (person->>'id')::uuid, person->>'email', 'demonstration', now(),
       '{"provider": "email", "providers": ["email"]}',
       jsonb_build_object('full_name', person->>'full_name')
     from jsonb_array_elements($1) person`,
    [JSON.stringify(logins)],
  )
  await insert(db, 'profiles', logins)
}

export async function seedAccounts(db: Transaction) {
  // Comes before the logins, because the subscriber's profile names it. The link back has to wait
  // for `linkAccounts`.
  await insert(db, 'subscriptions', [
    { id: seedId('subscription oasis'), notes: 'اشتراك سنوي — ثلاث مزارع في الأحساء' },
  ])
  await seedLogins(db, [...people, former])
  await db.query(`update profiles set is_active = false where id = $1`, [former.id])
}

/**
 * Gives the demonstration accounts the DEMO_PASSWORD of this start. They are found by their common
 * hash, so a password that somebody has changed stays. A locked account stays locked.
 */
export const setDemoPassword = (sql: PGlite) =>
  sql.query(
    `update auth.users set encrypted_password =
       substring(encrypted_password from '^!*') || (select crypt($1, gen_salt('bf', 10)))
     where ltrim(encrypted_password, '!') in (
       select ltrim(encrypted_password, '!') from auth.users group by 1 having count(*) > 1)`,
    [DEMO_PASSWORD],
  )

/**
 * An account without an employee record keeps its branch as it is, and no error tells of it.
 */
export async function linkAccounts(db: Transaction) {
  await db.query(
    `update profiles set branch_id = employees.branch_id from employees where user_id = profiles.id`,
  )
  await db.query(`update subscriptions set linked_user_id = $1, customer_id = $2 where id = $3`, [
    seedId('account subscriber'),
    seedId('customer oasis'),
    seedId('subscription oasis'),
  ])
}
