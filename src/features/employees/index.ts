export { type Employee, EMPLOYEE_STATUSES } from './employee'
export { EmployeeDetailModal } from './employee-detail-modal'
export { type EmployeeNote } from './notes/employee-note'
export { NoteCard, NoteCounters } from './notes/note-card'
