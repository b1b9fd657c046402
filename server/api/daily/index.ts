import { Hono } from 'hono'
import type { Env } from '../request/context'
import { dailyRecords } from './daily-records'
import { nursery } from './nursery'
import { readProjectSummaries } from './project-summaries'
import { stock } from './stock'
import { warehouse } from './warehouse'

/** The day's work on a farm's projects, and the stock that follows from it. */
export const dailyRoutes = new Hono<Env>()
  .route('/daily-records', dailyRecords)
  .route('/nursery', nursery)
  .route('/farms/:farm/warehouse', warehouse)
  .route('/', stock)
  .get('/farm-history/:farm/project-summaries', async (context) =>
    context.json(await readProjectSummaries(context, context.req.param('farm'))),
  )
