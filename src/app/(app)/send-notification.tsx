export { BroadcastNotificationScreen as default } from '@/features/messaging/broadcast-notification-screen'
