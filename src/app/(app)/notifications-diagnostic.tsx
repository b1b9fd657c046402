export { NotificationsDiagnosticScreen as default } from '@/features/notifications/notifications-diagnostic-screen'
