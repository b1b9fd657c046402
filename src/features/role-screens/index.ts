export { roleChips, UserNavConfigScreen } from './user-nav-config-screen'
