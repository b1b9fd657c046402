export { MyTasksScreen as default } from '@/features/workspace/my-tasks/my-tasks-screen'
