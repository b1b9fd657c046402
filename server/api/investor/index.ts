import { Hono } from 'hono'
import type { Env } from '../request/context'
import { readFarmList } from './farm-list'
import { readFarmPage } from './farm-page'
import { readDashboard, readSummary } from './portfolio'

/** What investors and clients see of their own farms. */
export const investorFarms = new Hono<Env>()
  .get('/dashboard', async (context) => context.json(await readDashboard(context)))
  .get('/summary', async (context) => context.json(await readSummary(context)))
  .get('/farms', async (context) => context.json(await readFarmList(context)))
  .get('/farms/:id', async (context) =>
    context.json(await readFarmPage(context, context.req.param('id'))),
  )
