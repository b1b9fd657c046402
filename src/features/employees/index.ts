export { type Employee, EMPLOYEE_STATUSES, employeeKind } from './employee'
export { EmployeeDetailModal } from './employee-detail-modal'
export { type EmployeeNote, NOTE_STATUS_META } from './notes/employee-note'
export { NoteCard, NoteCounters } from './notes/note-card'
