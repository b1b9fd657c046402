export { MyRequestsScreen as default } from '@/features/workspace/requests/my-requests-screen'
