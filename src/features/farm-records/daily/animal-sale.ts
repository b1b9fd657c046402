import { amountOf } from '@/lib/amount'
import type { DailyRecord } from './daily-record'

/** A sale from the store or of an animal: nothing was produced, so there is nothing to distribute. */
export const isSaleAlone = (record: Partial<DailyRecord> | undefined) =>
  amountOf(record?.sale_quantity) > 0 && amountOf(record?.production_quantity) === 0

/** The sale of registered animals, known by its figures: its notes can be written anew. */
export const isRegisteredAnimalSale = (record: Partial<DailyRecord>) =>
  record.project_category === 'livestock' && !record.record_source && isSaleAlone(record)
