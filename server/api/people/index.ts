export { branches } from './branches'
export { dailyWorkers, workLogs } from './daily-workers'
export { employees } from './employees'
export { users } from './users'
