export { DocumentCustomizationScreen as default } from '@/features/documents/settings/document-customization-screen'
