export { pagedSelect, readPages } from './paged-select'
export { failedReadsText, readEach } from '../async/read-each'
export { readNames } from './read-names'
