export { AuditLogScreen as default } from '@/features/activity-log/audit-log-screen'
