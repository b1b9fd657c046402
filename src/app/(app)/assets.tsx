export { AssetsScreen as default } from '@/features/assets/assets-screen'
