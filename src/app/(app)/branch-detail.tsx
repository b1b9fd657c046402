export { BranchDetailScreen as default } from '@/features/branches/branch-detail-screen'
