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
export {
  PASSWORD_TOO_SHORT,
  ROLE_BADGES,
  MIN_PASSWORD_LENGTH,
  useAccountWrites,
  useUsers,
} from './app-user'
