export { EmailCenterScreen as default } from '@/features/messaging/email-center-screen'
