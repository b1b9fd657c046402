export { TemplatesScreen as default } from '@/features/offers/templates/templates-screen'
