export { PausesScreenBelow, InView, useInView, useOnComingIntoView } from './in-view'
export { WEEK } from '../offline/database'
export { readNow, readRowNow } from './read-now'
export { joinReloadInView, RecordsProvider, reloadInView } from './records-client'
export { useAddedAt, useFilter } from './use-filter'
export { usePagedRecords } from './use-paged-records'
export { type RecordOptions, useCardRecord, useRecord } from './use-record'
export { useWrite, type WriteResult } from './use-write'
export type { UnseenWrite } from './answer'
export { createdRow, isOnServer, type Waiting, withChange } from './own-rows'
export {
  enteredRow,
  type Filters,
  type RecordKind,
  withWaitingChange,
  withWaitingWrite,
} from './record-kind'
export { readListPage, readRows, useRecordList, useRecordWrites } from './use-record-list'
