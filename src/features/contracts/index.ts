export {
  type Contract,
  CONTRACT_STATUS_LABELS,
  CONTRACT_STATUSES,
  CONTRACT_TYPE_LABELS,
  amountThenCurrency,
  valueTexts,
} from './contract'
export { withWaitingContract } from './use-contracts'
