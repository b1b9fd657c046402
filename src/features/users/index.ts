export {
  accountFields,
  AccountBox,
  accountModeOf,
  checkAccount,
  useAccountStep,
} from './account-box'
export { useAccountDeletionOffer } from './account-deletion'
export { accountOf, IS_DEACTIVATED, STILL_SIGNS_IN, useLoginAccounts } from './login-accounts'
export { PASSWORD_TOO_SHORT, SHORTEST_PASSWORD, useAccountWrites, useUsers } from './app-user'
