/*
 * Shows a contract's installments in a card: what is paid and what remains, a box for each
 * installment, and the forms that add or edit one. The list comes from the parent, while the boxes
 * and forms write through useInstallmentWrites. The state computed from status and due date,
 * together with the person's rights, decides which buttons a box offers. A single edit sheet
 * serves the whole list and opens for the installment held in the card's state.
 */
import { useState } from 'react'
import { ActivityIndicator, StyleSheet } from 'react-native'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { isOnServer, type Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors, HUES, tintOf } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FailureLine } from '@/ui/states/failure-line'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate } from '@/ui/format'
import { IconButton } from '@/ui/icon-button'
import { Row } from '@/ui/layout'
import { Facts, WaitingBadge } from '@/ui/record-card'
import type { Status } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { currencyThenAmount, type Contract } from '../contract'
import { contractBalance, type ContractInstallment, stateOf } from '../installment'
import { useContractRights } from '../use-contract-rights'
import { type useInstallments, useInstallmentWrites } from '../use-installments'
import { AddInstallmentForm, InstallmentSheet } from './installment-forms'

/**
 * Keyed by what stateOf returns, so a state added there won't compile until it has a badge here.
 * Pending and cancelled have no color, which leaves their boxes untinted.
 */
const STATES: Record<ReturnType<typeof stateOf>, Status> = {
  paid: { label: 'مدفوعة', icon: 'check-circle', color: HUES.green },
  overdue: { label: 'متأخرة', icon: 'alert-circle', color: HUES.red },
  pending: { label: 'معلقة', icon: 'clock' },
  cancelled: { label: 'ملغى', icon: 'x-circle' },
}

type InstallmentsCardProps = {
  contract: Contract
  /**
   * Takes the whole result of useInstallments, because the card needs its refresh and
   * applyWritesTo as well as the rows.
   */
  installments: ReturnType<typeof useInstallments>
}

export function InstallmentsCard({ contract, installments }: InstallmentsCardProps) {
  // While `data` is undefined nothing is known about the list, so neither the balance nor the "no
  // installments" text appears. Writes still waiting are then applied to an empty list, which lets
  // a newly added installment show even before a read succeeds.
  const { data, loading, error, isOutdated, refreshing, refresh } = installments
  const { canMutate } = useContractRights()
  // Holds the installment as it was when edit was pressed; undefined keeps the sheet closed.
  const [edited, setEdited] = useState<ContractInstallment>()
  return (
    <TitledCard
      title="الدفعات والأقساط"
      action={loading ? <ActivityIndicator color={Colors.light.primary} /> : null}
    >
      <FailureLine
        text={error || isOutdated ? 'فشل تحميل الدفعات' : null}
        retrying={refreshing}
        onRetry={refresh}
      />
      {data?.length ? <Balance contract={contract} installments={data} /> : null}
      {data?.length === 0 ? <Text color="mutedForeground">لا توجد دفعات مضافة</Text> : null}
      {(data ?? installments.applyWritesTo([])).map((installment) => (
        <InstallmentBox
          key={installment.id}
          contract={contract}
          installment={installment}
          onEdit={() => setEdited(installment)}
        />
      ))}
      {canMutate ? <AddInstallmentForm contract={contract} /> : null}
      <InstallmentSheet
        visible={!!edited}
        contract={contract}
        installment={edited}
        onClose={() => setEdited(undefined)}
      />
    </TitledCard>
  )
}

function Balance(props: { contract: Contract; installments: ContractInstallment[] }) {
  // With a contract value of 100000 and 30000 paid, 70000 remains and is shown in orange. Without
  // a value, installments of 10000 paid and 15000 pending make a total of 25000, so 15000 remains.
  // Paying more than the total makes the remainder negative, which is shown in green like zero.
  const { paid, remaining } = contractBalance(props.contract, props.installments)
  return (
    <FigureTiles
      figures={[
        { label: 'مدفوع', value: currencyThenAmount(props.contract, paid), color: HUES.green },
        {
          label: 'متبقي',
          value: currencyThenAmount(props.contract, remaining),
          color: remaining > 0 ? HUES.darkOrange : HUES.green,
        },
      ]}
    />
  )
}

type InstallmentBoxProps = {
  contract: Contract
  installment: Waiting<ContractInstallment>
  onEdit: () => void
}

function InstallmentBox({ contract, installment, onEdit }: InstallmentBoxProps) {
  const { id, name, amount, due_date, paid_at, notes, waiting } = installment
  const { confirmInstallmentPayment, deleteInstallment, isPaying } = useInstallmentWrites(
    contract.id,
  )
  const { canMutate, isClientView } = useContractRights()
  // An installment that isn't on the server yet can't be edited, paid or deleted, because those
  // writes address it by its id there.
  const mayChange = canMutate && isOnServer(installment)
  // Use this rather than `status` for the badge, tint and buttons: a stored 'pending' with a past
  // due date counts as overdue here.
  const state = stateOf(installment)
  const { color } = STATES[state]

  // Sends the amount shown in this box, so the payment can be refused if the stored amount has
  // changed since.
  const pay = () =>
    platformConfirm('تأكيد الدفع', 'هل تؤكد تسجيل هذه الدفعة كمدفوعة؟', () =>
      reportFailure(confirmInstallmentPayment({ id, amount })),
    )
  const remove = () => {
    // Deleting a paid installment also takes its money out of the company's accounts, so the
    // question says so.
    const money = state === 'paid' ? ' يخرج مبلغها من حسابات الشركة، ولا يمكن استعادتها.' : ''
    platformConfirm('حذف الدفعة', `هل أنت متأكد من حذف هذه الدفعة؟${money}`, () =>
      reportFailure(deleteInstallment(id)),
    )
  }

  // A paid installment loses its edit button but can still be deleted. A cancelled one can be
  // edited or deleted but not paid. Notes are left out for customers.
  return (
    <Card
      role="group"
      aria-label={name}
      elevation="none"
      padding={12}
      style={[styles.box, !!color && { backgroundColor: tintOf(color) }]}
    >
      <Row gap={16}>
        <Row wrap gap={6} style={styles.grow}>
          <Badge size="sm" {...STATES[state]} />
          {waiting ? <WaitingBadge /> : null}
        </Row>
        {mayChange && state !== 'paid' ? (
          <IconButton icon="edit-2" size={18} label={`تعديل ${name}`} onPress={onEdit} />
        ) : null}
        {mayChange ? (
          <IconButton
            icon="trash-2"
            size={18}
            color="danger"
            label={`حذف ${name}`}
            onPress={remove}
          />
        ) : null}
      </Row>
      <Text weight="semibold">{name}</Text>
      <Row wrap style={styles.apart}>
        <Text weight="bold" size={15}>
          {currencyThenAmount(contract, amount)}
        </Text>
        <Text size={13} color={state === 'overdue' ? HUES.red : 'mutedForeground'}>
          {state === 'paid' ? `دُفعت ${formatDate(paid_at)}` : `استحقاق ${formatDate(due_date)}`}
        </Text>
      </Row>
      <Facts facts={[{ text: !isClientView && withNumbersInOrder(notes) }]} />
      {mayChange && (state === 'pending' || state === 'overdue') ? (
        <Button label="تأكيد الدفع" size="sm" loading={isPaying(id)} onPress={pay} />
      ) : null}
    </Card>
  )
}

const styles = StyleSheet.create({
  box: { gap: 6, backgroundColor: Colors.light.background },
  grow: { flex: 1 },
  apart: { justifyContent: 'space-between' },
})
