export { IndexScreen as default } from '@/shell/landing/index-screen'
