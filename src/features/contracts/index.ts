export {
  type Contract,
  CONTRACT_STATUS_LABELS,
  CONTRACT_STATUSES,
  CONTRACT_TYPE_LABELS,
  valuesByCurrency,
  valueTexts,
} from './contract'
export { contractBalance, type ContractInstallment } from './installment'
export { useContracts, withWaitingContract } from './use-contracts'
