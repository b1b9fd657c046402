export { Covering, InView, useInView } from './in-view'
export { WEEK } from './offline-copy'
export { RecordsProvider, reloadInView } from './records-client'
export { type Page, usePagedRecords } from './use-paged-records'
export { useCardRecord, useRecord } from './use-record'
export { useWrite, type WriteResult } from './use-write'
export type { WaitingWrite } from './waiting-writes'
export {
  enteredRow,
  type Filters,
  type RecordKind,
  type Waiting,
  withWaitingChange,
  withWaitingWrite,
} from './record-kind'
export { readListPage, readRows, useRecordList, useRecordWrites } from './use-record-list'
