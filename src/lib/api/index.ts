export { getAuthToken, invalidateTokenCache } from './auth-token'
export { ApiError, isNetworkError } from './errors'
export { apiGet, apiGetFast } from './reads'
export { API_BASE, toServerTime } from './request'
export { withRetry } from './retry'
export { assertWritable, getSupportToken, setSupportToken } from './support-token'
export {
  apiDelete,
  apiPatch,
  apiPost,
  apiPostAI,
  apiPut,
  isQueued,
  type QueuedAnswer,
  type WriteOptions,
} from './writes'
