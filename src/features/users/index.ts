export {
  accountFields,
  AccountBox,
  accountModeOf,
  checkAccount,
  useAccountStep,
} from './account-box'
export { useAskToDeleteLogin } from './account-deletion'
export {
  accountOf,
  INACTIVE_ACCOUNT_TEXT,
  ACTIVE_ACCOUNT_TEXT,
  useLoginAccounts,
} from './login-accounts'
export { changeLogin } from './change-login'
export { checkNewLogin, ROLE_BADGES, useAccountWrites, useUsers } from './app-user'
