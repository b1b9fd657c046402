export { RecycleBinScreen as default } from '@/features/recycle-bin/recycle-bin-screen'
