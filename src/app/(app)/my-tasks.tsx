export { MyTasksScreen as default } from '@/features/employee-portal/my-tasks/my-tasks-screen'
