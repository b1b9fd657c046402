export { TabsRedirect as default } from '@/shell/landing/tabs-redirect'
