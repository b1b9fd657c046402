export { MyRequestsScreen as default } from '@/features/employee-portal/requests/my-requests-screen'
