export {
  accountFields,
  AccountBox,
  accountModeOf,
  checkAccount,
  useAccountStep,
} from './account-box'
export { useAccountDeletionOffer } from './account-deletion'
export { accountOf, IS_DEACTIVATED, STILL_SIGNS_IN, useLoginAccounts } from './login-accounts'
export { changeLogin } from './open-work'
export {
  PASSWORD_TOO_SHORT,
  ROLE_BADGES,
  SHORTEST_PASSWORD,
  useAccountWrites,
  useUsers,
} from './app-user'
