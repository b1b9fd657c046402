export { FarmsScreen as default } from '@/features/farms/lists/farms-screen'
