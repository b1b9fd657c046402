export { callStackExcerpt } from './call-stack'
export {
  clearLogs,
  dlog,
  getLogs,
  SESSION_ID,
  setLogContext,
  type DiagnosticLogEntry,
} from './diagnostic-log'
export { enqueueRemoteLog, flushRemoteLogs, REMOTE_PLATFORM, type RemoteLogRow } from './remote-log'
