export { SubscriptionsScreen as default } from '@/features/subscribers/subscriptions-screen'
