export * from './daily/animal-sale'
export {
  type EnteredRecord,
  stockChangeOf,
  type StockMove,
  stockMovesOf,
  recordBeforeAndAfter,
} from './daily/entered-records'
export * from './herd/recorded-totals'
export * from './daily/daily-record'
export * from './farm/farm'
export { readFarmCurrencies } from './farm/farm-currencies'
export * from './farm/farm-files'
export * from './farm/farm-labels'
export * from './farm/farm-rights'
export {
  type CalfRecord,
  herdAfterCount,
  type HerdNumbers,
  isHerd,
  currentQuantity,
  readHerd,
  type RecordedTotals,
  unsoldCalves,
} from './herd/herd'
export {
  afterTransfer,
  grownGender,
  isAlive,
  LIVING_BIRTH_STATUSES,
  withDiedSince,
  remainingYoung,
} from './herd/births-register'
export * from './herd/herd-sale'
export * from './herd/herd-table'
export * from './farm/investor-visibility'
export * from './project/nursery-item'
export { animalSaleNotes, readRecordNotes } from './daily/record-notes'
export * from './daily/operations'
export * from './project/project'
export * from './project/project-emoji'
export * from './project/project-labels'
export * from './project/project-sums'
export * from './project/project-types'
export * from './daily/record-category'
export * from './project/project-data-entries'
export * from './project/units'
export * from './daily/project-summary'
export * from './daily/use-daily-records'
export * from './farm/use-farm-rights'
export * from './farm/use-farms'
