export { leftToRight } from '../lib/left-to-right'
