/*
 * Builds the Hono app that answers every request apart from the realtime channel. Matching
 * handlers run in the order in which they are added, so the order here is part of the rules:
 * limits and checks stand above the handlers they guard. The listed Supabase paths go to the
 * embedded project under the database's lock. Paths below `/api` and `/_api` pass through
 * `runOnceInTransaction` and then reach the router of their subject, except for the few that are
 * answered further up.
 */
import { Hono } from 'hono'
import { employeePortal } from './api/employee-portal'
import { refuseAddressChange } from './api/request/account'
import {
  forNamedSubscriber,
  forOwnerOfRecord,
  SUBSCRIBERS_RECORD_PATHS,
} from './api/request/acting-for'
import { assets } from './api/assets'
import { askModelFirst, assistant } from './api/assistant'
import { runOnceInTransaction } from './api/request/request-transaction'
import type { ApiContext, Env } from './api/request/context'
import { contracts } from './api/sales/contracts'
import { customers } from './api/sales/customers'
import { dailyRoutes } from './api/daily'
import { companySettings, offers, templates } from './api/documents'
import { dashboard } from './api/dashboard'
import { farms } from './api/farms'
import { assignedEquipment } from './api/farms/equipment'
import { livestockCodes } from './api/farms/projects'
import { avatar } from './api/files/avatar'
import { farmDocuments } from './api/files/farm-documents'
import { media } from './api/files/media'
import { serveDemoPicture, serveFile } from './api/files/serve'
import { limitBody, requestAttachments, uploads } from './api/files/upload'
import { financeRoutes } from './api/finance'
import { investorFarms } from './api/investor'
import { investorAssets } from './api/investor/assets'
import { investorRequests } from './api/investor/investor-requests'
import { notificationRoutes } from './api/notifications'
import { branches, dailyWorkers, employees, users, workLogs } from './api/people'
import { privacyPage } from './api/privacy'
import { answerRefusal } from './api/request/refusals'
import { reports } from './api/reports'
import { sales } from './api/sales/sales'
import { sections } from './api/sections'
import { pageConfig, theme } from './api/settings'
import { subscriptions } from './api/subscriptions'
import { trash } from './api/trash'
import { work } from './api/work'
import type { FileStore } from './file-store'
import type { Database } from './database/open-database'
import { noRepeatedFilter } from './http/repeated-filters'

/** Everything that the app asks of its servers, apart from the realtime channel. */
export function createRoutes(database: Database, files: FileStore, wakeSender: () => void) {
  const routes = new Hono<Env>()
    .onError(answerRefusal)
    .notFound((context) => context.json({ error: 'المسار غير موجود' }, 404))
    .on(['POST', 'PUT', 'PATCH', 'DELETE'], '*', limitBody)
    .get('/api/healthz', (context) => context.json({ status: 'ok' }))
    .get('/api/privacy', (context) => context.html(privacyPage))
    .get('/files/demo/*', serveDemoPicture)
    .get('/files/*', serveFile(database, files))

  // The body is read first and the lock taken second. The other way round, the lock would be held
  // for as long as the sender takes.
  const askSupabase = async ({ req }: ApiContext) => {
    const request = await withWholeBody(req.raw)
    return database.exclusive(() => database.supabase.fetch(request))
  }
  // This and the filter check must be added before `askSupabase`, which answers the same paths and
  // would leave them no turn. A Supabase path that isn't in the list below gets the 404 of
  // `notFound`.
  routes.put('/auth/v1/user', refuseAddressChange)
  routes.use('/rest/v1/*', noRepeatedFilter)
  // A password is the only way in: a code sent by mail could be guessed, and would pass the lock
  // of a deactivated account.
  for (const path of ['/auth/v1/token', '/auth/v1/user', '/auth/v1/logout', '/rest/v1/*'])
    routes.all(path, askSupabase)

  // Stands above the transaction, so its work begins with none open. Below the loop, whatever it
  // waits for would keep one open.
  routes.post('/api/ai/chat/sync', askModelFirst(database))
  for (const path of ['/api/*', '/_api/*'])
    routes.use(
      path,
      async (context, next) => {
        // Set before `next`, so that it holds for whatever the later handlers answer. Browsers
        // then keep no copy of company data.
        context.header('Cache-Control', 'no-store')
        context.set('files', files)
        await next()
      },
      runOnceInTransaction(database),
    )
  // Added after the transaction, so these checks run inside it, and before the routers, so they
  // run ahead of the handlers.
  for (const path of SUBSCRIBERS_RECORD_PATHS) routes.use(path, forOwnerOfRecord)
  // The next code is checked in the same way as the new record that will carry it. Users have no
  // such path, so they get a line of their own.
  for (const path of ['/api/customers', '/api/employees'])
    routes.post(path, forNamedSubscriber).get(`${path}/next-code`, forNamedSubscriber)
  routes.post('/api/users', forNamedSubscriber)

  // Four routers share the bare `/api` and come first, so they win where another router has the
  // same path. A broad pattern in `employeePortal`, `investorFarms` or `farmDocuments` would also
  // catch the longer paths mounted after them, such as `/api/upload/avatar`.
  return routes
    .route('/_api', uploads)
    .route('/api', work)
    .route('/api', dailyRoutes)
    .route('/api', financeRoutes)
    .route('/api', investorRequests)
    .route('/api/ai', assistant)
    .route('/api/assets', assets)
    .route('/api/branches', branches)
    .route('/api/company-settings', companySettings)
    .route('/api/contracts', contracts)
    .route('/api/customers', customers)
    .route('/api/daily-workers', dailyWorkers)
    .route('/api/dashboard', dashboard)
    .route('/api/employee', employeePortal)
    .route('/api/employee/farm-equipment', assignedEquipment)
    .route('/api/employees', employees)
    .route('/api/farms', farms)
    .route('/api/investor', investorFarms)
    .route('/api/investor/assets', investorAssets)
    .route('/api/livestock', livestockCodes)
    .route('/api/media', media)
    .route('/api/notifications', notificationRoutes(wakeSender))
    .route('/api/offers', offers)
    .route('/api/page-config', pageConfig)
    .route('/api/reports', reports)
    .route('/api/sales', sales)
    .route('/api/sections', sections)
    .route('/api/subscriptions', subscriptions)
    .route('/api/templates', templates)
    .route('/api/theme', theme)
    .route('/api/trash', trash)
    .route('/api/upload', farmDocuments)
    .route('/api/upload/avatar', avatar)
    .route('/api/upload/request-attachment', requestAttachments)
    .route('/api/users', users)
    .route('/api/work-logs', workLogs)
}

/** Waits for the whole body, or a slow upload would hold up the database for everybody. */
async function withWholeBody(request: Request) {
  // A GET has no body, and `new Request` throws when it is given one, even an empty one.
  if (!request.body) return request
  return new Request(request.url, {
    method: request.method,
    headers: request.headers,
    body: await request.arrayBuffer(),
  })
}
