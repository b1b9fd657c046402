/*
 * Shows one contract on a page sheet, as cards for its status, details, actions, installments and
 * files. `Cards` calls the installments hook and hands the same result to the print button and the
 * installments card, so both work from the same data. A status change or a client assignment
 * closes this sheet first and is then passed to the parent through the props. Editing is
 * different: the form opens from local state while this sheet stays open.
 */
import { useState } from 'react'
import { useCompanySettings } from '@/features/documents'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { ActionButton } from '@/ui/action-button'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { DetailCard } from '@/ui/detail-row'
import { formatDate } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { WaitingBadge } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { useSingleRun } from '@/ui/use-single-run'
import {
  currencyThenAmount,
  type Contract,
  CONTRACT_STATUSES,
  CONTRACT_TYPE_LABELS,
  timeLeft,
} from '../contract'
import { exportContractPDF } from '../contract-document'
import { ContractForm } from '../contract-form'
import { StatusActions, type StatusChange } from '../status-actions'
import { useContractRights } from '../use-contract-rights'
import { useInstallments } from '../use-installments'
import { FilesCard } from './files-card'
import { InstallmentsCard } from './installments-card'

/**
 * The sheet keeps no visibility state of its own, so `onClose` must make the parent stop passing a
 * contract.
 */
type ContractDetailProps = {
  statusChange: StatusChange
  onAssignClient: (id: string) => void
  onClose: () => void
}

/**
 * The key ties the state of `Cards` to one contract: when another is shown, it's mounted anew, and
 * an edit form left open for the first doesn't carry over.
 */
export const ContractDetailModal = ({
  contract,
  ...detail
}: ContractDetailProps & { contract: Waiting<Contract> | undefined }) => (
  <PageSheet visible={!!contract} title={contract?.title} tone="primary" onClose={detail.onClose}>
    {contract ? <Cards key={contract.id} contract={contract} {...detail} /> : null}
  </PageSheet>
)

function Cards(props: ContractDetailProps & { contract: Waiting<Contract> }) {
  const { contract, statusChange, onAssignClient, onClose } = props
  const { canMutate } = useContractRights()
  const installments = useInstallments(contract.id)
  const [editing, setEditing] = useState(false)

  // Passed to `StatusActions` after the spread of `statusChange`, so it replaces the `move` in
  // there. With the two props swapped, the sheet would stay open during the change.
  const move: StatusChange['move'] = (shown, status) => {
    onClose()
    statusChange.move(shown, status)
  }
  // The parent holds one value for whichever sheet is open. Calling `onClose` last would clear the
  // client sheet that was just requested.
  const assign = () => {
    onClose()
    onAssignClient(contract.id)
  }

  // Without the right to change contracts, the whole card of actions is left out, the edit form
  // included; printing, installments and files remain. The number beside the badge may be missing
  // while the contract waits to reach the server.
  return (
    <>
      <Card style={{ gap: 12 }}>
        <Row wrap>
          <StatusBadge of={CONTRACT_STATUSES} status={contract.status} size="md" />
          <Text color="mutedForeground">{contract.contract_number}</Text>
          {contract.waiting ? <WaitingBadge /> : null}
        </Row>
        <StatusActions contract={contract} {...statusChange} move={move} />
      </Card>
      <Details contract={contract} />
      <PrintButton contract={contract} installments={installments} />
      {canMutate ? (
        <TitledCard title="إجراءات">
          <ActionButton icon="edit-2" label="تعديل بيانات العقد" onPress={() => setEditing(true)} />
          <ActionButton icon="user-plus" label="إسناد / تغيير العميل" onPress={assign} />
          <ContractForm visible={editing} contract={contract} onClose={() => setEditing(false)} />
        </TitledCard>
      ) : null}
      <InstallmentsCard contract={contract} installments={installments} />
      <FilesCard contract={contract} />
    </>
  )
}

function Details({ contract }: { contract: Contract }) {
  const { value, end_date, signed_at, notes } = contract
  // Undefined unless the contract is active and has an end date; the row for the time left then
  // gets neither a value nor a colour.
  const left = timeLeft(contract)
  // The value is tested against null, so that a contract worth 0 still shows its amount. With 29
  // days left the row gives the number in red, and with 30 it has no colour. At 0 or below it says
  // that the contract has ended, in red as well, because those are also under 30.
  return (
    <DetailCard
      title="تفاصيل العقد"
      rows={[
        { icon: 'tag', label: 'النوع', value: labelOf(CONTRACT_TYPE_LABELS, contract.type) },
        { icon: 'user', label: 'العميل', value: contract.client_name },
        {
          icon: 'dollar-sign',
          label: 'القيمة',
          value: value != null && currencyThenAmount(contract, value),
        },
        { icon: 'calendar', label: 'تاريخ البداية', value: formatDate(contract.start_date) },
        { icon: 'calendar', label: 'تاريخ الانتهاء', value: end_date && formatDate(end_date) },
        {
          icon: 'clock',
          label: 'المتبقي',
          value: left && (left.days > 0 ? `${left.days} يوم` : 'منتهي'),
          color: left?.isShort ? HUES.red : undefined,
        },
        {
          icon: 'check-circle',
          label: 'تاريخ التوقيع',
          value: signed_at && formatDate(signed_at),
          color: HUES.green,
        },
        { icon: 'git-branch', label: 'الفرع', value: contract.branch_name },
      ]}
    >
      {notes ? (
        <Column gap={2}>
          <Text color="mutedForeground">ملاحظات</Text>
          <Text>{withNumbersInOrder(notes)}</Text>
        </Column>
      ) : null}
    </DetailCard>
  )
}

type PrintButtonProps = { contract: Contract; installments: ReturnType<typeof useInstallments> }

/** Disabled until the installments are loaded, because the printed contract says what is paid. */
function PrintButton({ contract, installments }: PrintButtonProps) {
  const { data, error } = installments
  const { settings } = useCompanySettings()
  // Without a name in its settings, a subscriber company must not print the operator's instead.
  const fallbackName = useAuth().profile?.subscription_id ? '' : undefined
  // `data` is tested here as well as on the button, since the export needs the list. An empty list
  // counts as loaded, so a contract without installments can be printed.
  const print = useSingleRun(
    async () => data && exportContractPDF(contract, data, settings, fallbackName),
  )
  // The button is disabled and renamed while a PDF is being made. If loading the installments
  // failed, the line below it tells the person why printing isn't possible.
  return (
    <Column gap={4}>
      <ActionButton
        icon="download"
        label={print.running ? 'جاري إنشاء PDF...' : 'تنزيل PDF'}
        disabled={print.running || !data}
        onPress={() => void print.run()}
      />
      {error ? (
        <Text size={12} color="danger">
          لا يمكن طباعة العقد قبل تحميل دفعاته
        </Text>
      ) : null}
    </Column>
  )
}
