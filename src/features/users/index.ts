export {
  accountFields,
  AccountBox,
  accountModeOf,
  checkAccount,
  useAccountStep,
} from './account-box'
export { useAccountDeletionOffer } from './account-deletion'
export { useAccountWrites, useUsers } from './app-user'
