export {
  accountFields,
  AccountBox,
  accountModeOf,
  checkAccount,
  useAccountStep,
} from './account-box'
export { useAccountWrites } from './app-user'
