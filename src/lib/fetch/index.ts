export { pagedSelect } from './paged-select'
export { useFetchWithRetry } from './use-fetch-with-retry'
