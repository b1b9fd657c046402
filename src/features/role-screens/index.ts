export { UserNavConfigScreen } from './user-nav-config-screen'
