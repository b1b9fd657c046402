import type { PGlite } from '@supabase/lite/pglite'

const demoPassword = () => process.env.DEMO_PASSWORD || 'tarvio-demo'

const accounts = [
  ['super_admin', 'عبد الرحمن الزهراني'],
  ['admin', 'سارة القحطاني'],
  ['branch_manager', 'ماجد العتيبي'],
  ['farm_manager', 'يوسف الحربي'],
  ['engineer', 'ليلى الشمري'],
  ['field_supervisor', 'خالد الدوسري'],
  ['employee', 'حسن المالكي'],
  ['sales_agent', 'نورة السبيعي'],
  ['contracts_officer', 'فهد الغامدي'],
  ['investor', 'عبد الله الراشد'],
  ['client', 'منى الخالدي'],
] as const

export async function createAccounts(sql: PGlite) {
  const { rows } = await sql.query<{ hash: string }>(
    `create extension if not exists pgcrypto; `.replace(
      /.*/,
      `select crypt($1, gen_salt('bf', 8)) as hash`,
    ),
    [demoPassword()],
  )
  for (const [role, name] of [...accounts, ['subscriber', 'مزارع الواحة'] as const]) {
    const email = `${role}@tarvio.test`
    const created = await sql.query<{ id: string }>(
      `insert into auth.users (id, email, encrypted_password, email_confirmed_at, raw_app_meta_data)
       values (gen_random_uuid(), $1, $2, now(), '{"provider":"email","providers":["email"]}') returning id`,
      [email, rows[0]?.hash],
    )
    await sql.query(`insert into profiles (id, full_name, email, role) values ($1, $2, $3, $4)`, [
      created.rows[0]?.id,
      name,
      email,
      role === 'subscriber' ? 'admin' : role,
    ])
  }
}
