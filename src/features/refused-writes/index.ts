export { RefusedWrites } from './refused-writes'
