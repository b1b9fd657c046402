export { NotFoundScreen as default } from '@/shell/landing/not-found-screen'
