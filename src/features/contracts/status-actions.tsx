/*
 * Offers the status changes a person may make to a contract and carries them out. StatusActions
 * draws a button for each transition and hands the press to `move` from useStatusChange. A
 * customer's press leads to a question and then to signing, while other people's presses write the
 * status at once.
 */
import { ActionButton } from '@/ui/action-button'
import { Button } from '@/ui/button'
import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { useSingleStep } from '@/ui/use-single-run'
import type { Contract } from './contract'
import { useContractRights } from './use-contract-rights'
import { useContractWrites } from './use-contracts'

export type StatusChange = ReturnType<typeof useStatusChange>

/** Gives a contract its next status with one press; a customer is asked before they sign. */
export function useStatusChange() {
  const { isClientView } = useContractRights()
  const { updateContractStatus, signContract, isMoving } = useContractWrites()
  // The success message waits for the result, so a refused or failed signing shows just the
  // failure.
  const sign = async (contract: Contract) => {
    if (await reportFailure(signContract(contract)))
      platformAlert('تم التوقيع', 'تم توقيع العقد بنجاح.')
  }
  const askToSign = (contract: Contract) =>
    platformConfirm('توقيع العقد', 'هل تؤكد توقيع هذا العقد؟ لا يمكن التراجع عن هذا الإجراء.', () =>
      sign(contract),
    )
  // All of a contract's buttons share this one step, so a quick second tap can't land on the
  // button of the following status.
  const step = useSingleStep((contract: Contract, status: string) =>
    reportFailure(updateContractStatus(contract, status)),
  )
  return {
    // In the customer's view the given status isn't used, because signContract sets the contract
    // active itself.
    move: (contract: Contract, status: string) =>
      isClientView ? askToSign(contract) : void step.run(contract, status),
    // `step.running` blocks the buttons whichever contract is asked about; the other check looks
    // at this contract alone.
    isMoving: (id: string) => step.running || isMoving(id),
  }
}

type StatusActionsProps = StatusChange & { contract: Contract }

export function StatusActions({ contract, move, isMoving }: StatusActionsProps) {
  const { id, status } = contract
  // Empty in support mode too, and then no row is drawn.
  const transitions = useContractRights().transitionsFrom(status)
  if (transitions.length === 0) return null
  return (
    <Row wrap>
      {transitions.map(({ status: next, label, isPrimary }) =>
        isPrimary ? (
          <Button
            key={next}
            label={label}
            icon={<Icon name="edit-3" size={16} color="primaryForeground" />}
            fullWidth
            loading={isMoving(id)}
            onPress={() => move(contract, next)}
          />
        ) : (
          <ActionButton
            key={next}
            label={label}
            color={next === 'cancelled' || next === 'expired' ? 'destructive' : 'primary'}
            disabled={isMoving(id)}
            onPress={() => move(contract, next)}
          />
        ),
      )}
    </Row>
  )
}
