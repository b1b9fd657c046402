export { pagedSelect, readPages } from './paged-select'
export { failedReadsText, readEach } from './read-each'
export { readNames } from './read-names'
