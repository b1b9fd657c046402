export { TabsIndexRedirect as default } from '@/shell/landing/tabs-redirect'
