export { SectionsLayout as default } from '@/shell/navigation/sections-layout'
