export { EmailPreferencesScreen as default } from '@/features/notifications/preferences-screen'
