export { callStackExcerpt } from './call-stack'
export {
  clearLogs,
  dlog,
  getLogs,
  SESSION_ID,
  setLogContext,
  type DiagnosticLogEntry,
} from './diagnostic-log'
export { flushRemoteLogs } from './remote-log'
