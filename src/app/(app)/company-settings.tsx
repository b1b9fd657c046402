export { CompanySettingsScreen as default } from '@/features/documents/settings/company-settings-screen'
