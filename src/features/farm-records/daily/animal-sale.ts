import { amountOf } from '@/lib/amount'
import type { DailyRecord } from './daily-record'

/** A sale of stock or of an animal: nothing was produced that could be split into sold and stored. */
export const isSaleOnly = (record: Partial<DailyRecord> | undefined) =>
  amountOf(record?.sale_quantity) > 0 && amountOf(record?.production_quantity) === 0

/** The sale of a registered animal. Its notes say so too, but people can edit them. */
export const isRegisteredAnimalSale = (record: Partial<DailyRecord>) =>
  record.project_category === 'livestock' && !record.record_source && isSaleOnly(record)
