export { EmployeeCalendarScreen as default } from '@/features/calendars/employee-calendar-screen'
