export { SectionsManagerScreen as default } from '@/features/content/sections/sections-manager-screen'
