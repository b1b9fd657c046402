export { cacheDelete, cacheGet, cacheSet } from './cache'
export { clearSyncConflicts, getSyncConflictCount, logSyncConflict } from './conflicts'
export { getDb } from './database'
export {
  enqueueFileUpload,
  getPendingFileUploadCount,
  getPendingFileUploads,
  type QueuedFile,
  updateFileUploadStatus,
} from './file-queue'
export {
  claimOlderWrites,
  countWaitingOnPhone,
  discard,
  enqueueMutation,
  getFailedMutationCount,
  getFailedMutations,
  getPendingMutationCount,
  getPendingMutations,
  incrementMutationAttempts,
  readRefusedWrites,
  sendAgain,
  sendWithoutStep,
} from './mutation-queue'
export type { EnteredWrite, QueuedMutation, RefusedWrite } from './queued-mutation'
export { subscribeToQueue } from './queue-signal'
export { deleteMutation, noteEntered, updateMutationStatus } from './write-steps'
