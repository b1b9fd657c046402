export { MyFarmsScreen as default } from '@/features/farms/lists/my-farms-screen'
