import { type APIRequestContext, expect, type Page } from '@playwright/test'
import { DEMO_PASSWORD } from '../../server/seed/demo-password'

/** An employee who has left the demonstration company. */
export const DISMISSED = 'عادل البلوي'

/** Signs in without the app, and returns a function that prepares or reads records as this account. */
export async function serverAs(request: APIRequestContext, account: string, base = '/api') {
  const session = await request.post('/auth/v1/token?grant_type=password', {
    headers: { apikey: 'local-development' },
    data: { email: `${account}@tarvio.test`, password: DEMO_PASSWORD },
  })
  const { access_token } = await session.json()
  return async (method: string, path: string, data?: unknown) => {
    const headers = { authorization: `Bearer ${access_token}`, apikey: 'local-development' }
    const answer = await request.fetch(base + path, { method, headers, data })
    expect(answer.ok(), `${method} ${path}`).toBe(true)
    return answer.status() === 204 ? null : answer.json()
  }
}

/** A subscriber company of the journey's own, with nothing but its manager's login. */
export async function createCompany(request: APIRequestContext) {
  const login = `company${Date.now()}`
  const operator = await serverAs(request, 'admin')
  const account = {
    flow: 'create_new_account',
    new_user_email: `${login}@tarvio.test`,
    new_user_password: DEMO_PASSWORD,
    new_user_full_name: 'ناصر العمري',
    new_user_role: 'farm_manager',
  }
  await operator('POST', '/subscriptions', account)
  return { login, account, operator, manager: await serverAs(request, login) }
}

/** A farm of the journey's own, with a name that no other run has used. */
export async function createManagedFarm(
  request: APIRequestContext,
  kind: string,
  account = 'admin',
) {
  const server = await serverAs(request, account)
  const code = `J${Date.now()}`
  const name = `مزرعة ${kind} ${code}`
  const farm = {
    farm_code: code,
    name,
    country: 'المملكة العربية السعودية',
    area_total: '100',
    has_electricity: true,
    has_roads: true,
    currency: 'SAR',
    status: 'under_management',
    flow_type: 'manage',
    management_start_date: '2026-01-01',
    created_by: '',
  }
  const { id } = await server('POST', '/farms', { farm, projects: [], infrastructure: null })
  return { id, name, server }
}

/** A farm of the journey's own that belongs to the demonstration investor. */
export async function createInvestorsFarm(request: APIRequestContext) {
  const farm = await createManagedFarm(request, 'المحفظة')
  const investor = await serverAs(request, 'investor')
  const { customer } = await investor('GET', '/investor/farms')
  await farm.server('PATCH', `/farms/${farm.id}`, { investor_id: customer.id })
  const addProject = (name: string, project_type = 'tomato', fields = {}) =>
    farm.server('POST', `/farms/${farm.id}/projects`, { name, project_type, ...fields })
  return { ...farm, investor, addProject }
}

/** Gives the pages of managed farms their tab for herds. */
export const showHerds = ({ server }: Awaited<ReturnType<typeof createManagedFarm>>) =>
  server('PUT', '/page-config/farm_detail', {
    config: {
      manage: {
        staff: [{ id: 'livestock', label: 'الثروة الحيوانية', icon: 'heart', visible: true }],
      },
    },
  })

/** An employee of the journey's own, with a login, one farm and no work yet. */
export async function newColleague(request: APIRequestContext, role: string) {
  const { server, ...farm } = await createManagedFarm(request, 'العمل')
  const account = `${role}${Date.now()}`
  const full_name = `زميل ${Date.now()}`
  const { id: user_id } = await server('POST', '/users', {
    role,
    full_name,
    email: `${account}@tarvio.test`,
    password: DEMO_PASSWORD,
  })
  const { id: employeeId } = await server('POST', '/employees', {
    user_id,
    full_name,
    employee_code: account,
    role_title: 'فني',
  })
  await server('PATCH', `/farms/${farm.id}`, { assigned_engineer_id: employeeId })
  return { server, farm, account, full_name, user_id, employeeId }
}

export async function openFarm(page: Page, name: string) {
  await page.goto('/farms')
  await page.getByPlaceholder('بحث في المزارع...').fill(name)
  await page.getByText(name, { exact: true }).click()
  await expect(page.getByRole('tab', { name: 'الرئيسية' })).toBeVisible()
}

/** Presses the yellow bar in the sheet, because the one on the page beneath can't be pressed. */
export const listRefusedFromSheet = (page: Page) =>
  page
    .getByRole('dialog')
    .getByRole('button', { name: /فشل مزامنة/ })
    .click()

/** Only tells the app that there is no connection, because the browser has to fetch the app itself. */
export function loseConnection() {
  Object.defineProperty(navigator, 'onLine', { get: () => false })
  window.dispatchEvent(new Event('offline'))
}
