export * from './animal-sale'
export {
  type Booking,
  stockChangeOf,
  type StockMove,
  stockMovesOf,
  recordBeforeAndAfter,
} from './bookings'
export * from './births'
export * from './daily-record'
export * from './farm'
export { readFarmCurrencies } from './farm-currencies'
export * from './farm-files'
export * from './farm-labels'
export * from './farm-rights'
export {
  type CalfRecord,
  herdAfterCount,
  type HerdNumbers,
  isHerd,
  currentQuantity,
  readHerd,
  type RecordedTotals,
  unsoldCalves,
} from './herd'
export { afterTransfer, grownGender, withDiedSince, youngLeft } from './herd-registers'
export * from './herd-sale'
export * from './herd-table'
export * from './investor-visibility'
export * from './nursery-item'
export * from './operations'
export * from './project'
export * from './project-duration'
export * from './project-emoji'
export * from './project-fields'
export * from './project-labels'
export * from './project-sums'
export * from './project-types'
export * from './record-category'
export * from './typed-records'
export * from './units'
export * from './use-daily-records'
export * from './use-farm-rights'
export * from './use-farms'
export * from './use-project-writes'
