export { ThemeSettingsScreen as default } from '@/features/content/theme-settings-screen'
