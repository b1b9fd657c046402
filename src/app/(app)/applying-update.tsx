export { ApplyingUpdateScreen as default } from '@/shell/updates/applying-update-screen'
