export { GeneralTasksScreen as default } from '@/features/tasks/general-tasks-screen'
