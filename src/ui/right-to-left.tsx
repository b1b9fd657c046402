/** The native project already runs from right to left. */
export { Fragment as RightToLeft } from 'react'
