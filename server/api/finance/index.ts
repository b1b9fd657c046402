/*
 * Routes for reading a farm's money and for booking an amount on the farm as a whole. The reading
 * routes pass the farm's id on to the functions that query records, stock, summary and archive. A
 * general entry is checked here first, then booked as a daily record, so it appears in the same
 * totals and lists as the others.
 */
import { Hono } from 'hono'
import { roundMoney } from '../../../src/lib/amount'
import { today } from '../../../src/lib/dates'
import { type Env, refuse, refuseCustomers } from '../request/context'
import { bookRecord, readDailyRecords } from '../daily/daily-records'
import { readStock } from '../daily/stock'
import { bodyOf, liveRecord, positiveNumber, wholeNumber } from '../records/records'
import { readArchive } from './archive'
import { readFarmSummary } from './summary'

const WRONG_AMOUNT = 'الرجاء إدخال مبلغ صحيح أكبر من صفر'

/** A farm's money: what it adds up to, its archive, and what is booked for the farm as a whole. */
export const financeRoutes = new Hono<Env>()
  .get('/farm-history/:farm', async (context) => {
    const farmId = context.req.param('farm')
    const limit = Math.min(wholeNumber(context.req.query('limit')) || 20, 500)
    return context.json({
      records: await readDailyRecords(context, farmId, { limit }),
      inventory: await readStock(context.var.db, 'stock.farm_id = $1', [farmId]),
    })
  })
  .get('/farm-history/:farm/summary', async (context) =>
    context.json(await readFarmSummary(context, context.req.param('farm'))),
  )
  .get('/farm-archive/:farm', async (context) =>
    context.json(await readArchive(context, context.req.param('farm'))),
  )
  .post('/general-daily-entry', async (context) => {
    // Customers are turned away before the body is read or the farm is looked up.
    refuseCustomers(context)
    const { farm_id, kind, amount, note, date } = await bodyOf(context)
    if (kind !== 'cost' && kind !== 'revenue') refuse(400, 'نوع القيد غير معروف')
    // The farm is read before the amount because its currency decides how the amount is rounded.
    const { currency } = await liveRecord<{ currency: string }>(context.var.db, 'farms', {
      id: farm_id,
    })
    // Zero counts as false, so an amount that rounds to nothing is refused too: with two decimals
    // 0.001 becomes 0, while 20.005 is booked as 20.01.
    const booked =
      roundMoney(positiveNumber(amount, WRONG_AMOUNT), currency) || refuse(400, WRONG_AMOUNT)
    const statement =
      (typeof note === 'string' && note.trim()) || refuse(400, 'الرجاء إدخال البيان')
    // The kind chooses the column, so an entry fills either costs or revenue. It has no project;
    // the mark in extra_data tells it apart as belonging to the whole farm.
    const record = await bookRecord(context, {
      farm_id,
      record_date: date ?? today(),
      [kind === 'cost' ? 'costs_amount' : 'total_revenue']: booked,
      extra_data: { is_farm_general: true, general_note: statement },
    })
    return context.json(record, 201)
  })
