export { CalendarScreen as default } from '@/features/calendars/calendar-screen'
