export { AdminPendingTasksScreen as default } from '@/features/tasks/pending-tasks-screen'
