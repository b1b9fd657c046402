/*
 * Shows a farm's phases as a list, with their progress and costs above and the means to change
 * them around it. `PhaseBoard` turns each phase into props that hold its permission, formatted
 * cost and handlers, and the caller's `card` draws it. Cards and forms share one `usePhaseWrites`,
 * while the header's buttons bring their own writes. The board itself remembers just which phase
 * is being edited, and shows a form in place of that card. Wording, the rule for a finished phase
 * and the place of the add form come from `kind`.
 */
import { type ReactElement, type ReactNode, useState } from 'react'
import type { FarmRights } from '@/features/farm-records'
import { amountOf, sumOf } from '@/lib/amount'
import { isOnServer, useWrite, type Waiting } from '@/lib/records'
import { Button } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { DetailRow } from '@/ui/detail-row'
import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { labelsOf } from '@/ui/status-badge'
import { ownStep } from '@/lib/own-changes'
import {
  establishmentProgress,
  type FarmPhase,
  formatPhaseCost,
  missingPhases,
  percentOf,
  STANDARD_PHASES,
  visibleCost,
  withCompletionTime,
} from './phases'
import { ProgressCard } from '../progress-card'
import { PHASE_STATUS } from '../statuses'
import { useFarmConversion } from '../use-farm-conversion'
import { type PhasesQuery, usePhaseWrites } from './use-farm-phases'
import { createStandardPhases } from './use-standard-phases'
import type { BoardKind } from './board-kinds'
import { AddPhaseForm, EditPhaseForm } from './phase-form'

export type BoardProps = {
  farmId: string
  rights: FarmRights
  /** Called after the farm was converted into a managed one. */
  onConverted: () => void
}

/** A phase with what the person may do with it. */
export type PhaseCardProps = {
  phase: Waiting<FarmPhase>
  /** To manage the phase, to report its progress, or only to view it. */
  permission: 'all' | 'in_progress_only' | 'none'
  /**
   * Text ready to show, or null when there is no cost to show.
   */
  cost: string | null
  isBusy: boolean
  onEdit: () => void
  onDelete: () => void
  /**
   * Completing a phase asks for confirmation first; other statuses are sent at once. A percentage
   * that is left out stays out of the change.
   */
  onStatus: (status: string, completion_pct?: number) => void
  /**
   * Moves the percentage by this many points, down if negative.
   */
  onStep: (by: number) => void
}

type PhaseBoardProps = BoardProps & {
  kind: BoardKind
  phasesQuery: PhasesQuery
  /** Shown above everything, and scrolls with it. */
  top?: ReactNode
  card: (props: PhaseCardProps, index: number) => ReactElement
}

/** A farm's phases with their progress and costs, and all that changes them. */
export function PhaseBoard(props: PhaseBoardProps) {
  const { farmId, rights, kind, phasesQuery, top, card } = props
  const { words } = kind
  const writes = usePhaseWrites(farmId)
  // Holds the id, not the phase, so the form gets the phase from the current rows. One phase at
  // most is edited at a time.
  const [editedId, setEditedId] = useState<string | null>(null)
  const canManage = rights.canConfigure
  // The right to configure outranks the right to edit, so somebody with both gets 'all'.
  const permission = canManage ? 'all' : rights.canEdit ? 'in_progress_only' : 'none'
  // Empty both before loading and when there are no phases. The header therefore tests
  // `phasesQuery.data` itself, or it would show progress and offer the standard phases before
  // anything is known.
  const phases = phasesQuery.data ?? []

  const cardProps = (phase: Waiting<FarmPhase>): PhaseCardProps => {
    const { id } = phase
    const title = phase.title ?? ''
    return {
      phase,
      // A phase that the server doesn't have yet can only be viewed.
      permission: isOnServer(phase) ? permission : 'none',
      cost: formatPhaseCost(visibleCost(phase, rights.isReadOnly)),
      isBusy: writes.isBusy(id),
      onEdit: () => setEditedId(id),
      onDelete: () =>
        platformConfirm(
          words.deleteTitle,
          words.delete(title),
          () => reportFailure(writes.remove(id), 'فشل الحذف'),
          'حذف',
          true,
        ),
      onStatus: (status, completion_pct) => {
        // The step starts from the status that this card shows, so the write carries what the
        // person saw as well as what they chose.
        const step = ownStep([phase.status], status, labelsOf(PHASE_STATUS))
        const change = { id, status: step, ...(completion_pct !== undefined && { completion_pct }) }
        // A function, because for 'completed' it must wait until the dialog is confirmed.
        const send = () => reportFailure(writes.update(withCompletionTime(change)), 'فشل التحديث')
        if (status === 'completed')
          platformConfirm('إنجاز المرحلة', words.complete(title), send, 'إنجاز')
        else void send()
      },
      onStep: (by) => {
        // Keeps the result from 0 to 100: 95 with a step of 10 gives 100, and 5 with a step of -10
        // gives 0.
        const percent = Math.min(Math.max(percentOf(phase) + by, 0), 100)
        // Starts from the stored percentage, not from what `percentOf` makes of it. Just the
        // percentage is sent, so a step to 100 neither asks for confirmation nor sends a status.
        const completion_pct = ownStep([phase.completion_pct], percent)
        void reportFailure(writes.update({ id, completion_pct }), 'فشل تحديث التقدم')
      },
    }
  }

  // Null until the phases are loaded, and for those who may not manage them. It is built once and
  // placed in the header or the footer, as `kind` says.
  const adding = phasesQuery.data && canManage ? <AddPhaseForm writes={writes} /> : null
  // `isEdited` is part of the row, so opening or closing a form changes the row's data and
  // `shapeOf` can tell the two apart.
  const rows = phases.map((phase) => ({ id: phase.id, phase, isEdited: phase.id === editedId }))
  // `onClose` clears the edited id only if it is still that form's own, so a form that closes
  // late, after another phase was opened, doesn't close the other one.
  return (
    <RecordList
      list={{ ...phasesQuery, rows }}
      loadingMessage="جار تحميل المراحل..."
      empty={{ icon: 'layers', title: 'لا توجد مراحل', description: words.empty(canManage) }}
      header={
        <Column gap={12} style={{ paddingBottom: 12 }}>
          {top}
          {phasesQuery.data ? <Progress {...props} phases={phases} /> : null}
          {phasesQuery.data && canManage ? <StandardButton {...props} phases={phases} /> : null}
          {kind.addsAtTop ? adding : null}
        </Column>
      }
      footer={
        adding && !kind.addsAtTop ? <Column style={{ paddingTop: 12 }}>{adding}</Column> : undefined
      }
      // The form has a shape of its own, because a reused row would lose what was typed.
      shapeOf={({ isEdited }) => (isEdited ? 'form' : 'card')}
      card={({ id, phase, isEdited }, index) =>
        isEdited ? (
          <EditPhaseForm
            key={id}
            phase={phase}
            writes={writes}
            onClose={() => setEditedId((edited) => (edited === id ? null : edited))}
          />
        ) : (
          card(cardProps(phase), index)
        )
      }
    />
  )
}

type PartProps = PhaseBoardProps & { phases: FarmPhase[] }

function Progress(props: PartProps) {
  const { phases, kind, rights } = props
  const percent = establishmentProgress(phases)
  // Each cost passes through `visibleCost` before it is added, so the total is made of the same
  // amounts as the cards show. Costs of 0, 1500 and 500 give 2000; if none is above 0, the row
  // gets `false` instead of a total.
  const costs = phases.map((phase) => amountOf(visibleCost(phase, rights.isReadOnly)))
  return (
    <ProgressCard
      title="تقدم التأسيس"
      percent={percent}
      done={`${phases.filter(kind.isDone).length} من ${phases.length} ${kind.words.done}`}
    >
      <DetailRow
        label="رأس المال التأسيسي الكلي"
        value={costs.some((cost) => cost > 0) && formatPhaseCost(sumOf(costs, Number))}
      />
      {percent === 100 && rights.canConfigure ? <ConversionButton {...props} /> : null}
    </ProgressCard>
  )
}

/**
 * A component of its own, because a hook can't be called conditionally: this way
 * `useFarmConversion` runs only while the button is shown, at exactly 100 percent and for those
 * who may configure the farm.
 */
function ConversionButton({ farmId, phases, kind: { words }, onConverted }: PartProps) {
  const warning = words.convertWarning
  const convert = useFarmConversion(farmId, { phases, warning, onConverted })
  return <Button label={words.convert} onPress={convert} style={green} />
}

function StandardButton({ farmId, phases, kind: { words } }: PartProps) {
  const creation = useWrite((missing: typeof STANDARD_PHASES) =>
    createStandardPhases(farmId, missing),
  )
  // What is missing is worked out at the press, from the phases then shown. If nothing is missing,
  // a notice says so and nothing is sent. A farm without phases gets them without a question,
  // while one that has some is asked first, with the number to be added.
  const press = () => {
    const missing = missingPhases(STANDARD_PHASES, phases)
    const send = () => reportFailure(creation.run(missing), words.standardFailed)
    if (missing.length === 0) platformAlert('تنبيه', 'جميع المراحل المعيارية موجودة بالفعل')
    else if (phases.length === 0) void send()
    else platformConfirm('إنشاء مراحل معيارية', words.addStandard(missing.length), send, 'إنشاء')
  }
  return (
    <Button
      label={creation.running ? 'جار الإنشاء...' : 'إنشاء مراحل معيارية شاملة'}
      icon={<Icon name="list" size={18} color="primaryForeground" />}
      disabled={creation.running}
      onPress={press}
      style={green}
    />
  )
}

/**
 * Read when the buttons render, after the whole module has run, so it can stand below the
 * components that use it.
 */
const green = { backgroundColor: HUES.green, borderColor: HUES.green }
