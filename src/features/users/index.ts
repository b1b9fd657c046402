export {
  accountFields,
  AccountBox,
  accountModeOf,
  checkAccount,
  useAccountStep,
} from './account-box'
export { useAccountDeletionOffer } from './account-deletion'
export { PASSWORD_TOO_SHORT, SHORTEST_PASSWORD, useAccountWrites, useUsers } from './app-user'
