export { BranchesScreen as default } from '@/features/branches/branches-screen'
