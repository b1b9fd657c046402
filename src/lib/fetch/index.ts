export { pagedSelect } from './paged-select'
export { failedReadsText, readEach, type Source } from './read-each'
export { readNames } from './read-names'
