import { type Amount, amountOf, sumOf } from '@/lib/amount'
import { applyChange } from '@/lib/own-changes'

/** One step in which a farm is built up. */
export type FarmPhase = {
  id: string
  /** That of a standard phase, or "custom". */
  phase_type: string
  title?: string | null
  status: string
  completion_pct?: number | null
  /** In the farm's currency. */
  phase_cost?: Amount
  show_cost_to_investor?: boolean
  completed_at?: string | null
  /** Free text, or the details that the checklist carried here. */
  notes?: string | null
  images?: string[] | null
}

/** The standard phases in which a farm is built up. */
export const STANDARD_PHASES = [
  { phase_type: 'fencing', title: 'سياج المزرعة' },
  { phase_type: 'tanks', title: 'خزنات المياه' },
  { phase_type: 'pumps_filters', title: 'المضخات والفلاتر' },
  { phase_type: 'main_irrigation', title: 'شبكة الري الرئيسية' },
  { phase_type: 'drip_irrigation', title: 'شبكة الري بالتنقيط' },
  { phase_type: 'roads', title: 'الطرقات' },
  { phase_type: 'warehouses', title: 'المخازن' },
  { phase_type: 'worker_housing', title: 'سكن العمال' },
  { phase_type: 'house', title: 'منزل' },
  { phase_type: 'tree_planting', title: 'زراعة الأشجار' },
  { phase_type: 'project_building', title: 'بناء المشروع الزراعي' },
  { phase_type: 'stable_building', title: 'بناء الحظيرة' },
  { phase_type: 'sewage', title: 'الصرف الصحي' },
  { phase_type: 'solar_energy', title: 'تركيب الطاقة الشمسية' },
  { phase_type: 'cameras', title: 'كاميرات مراقبة' },
  { phase_type: 'windbreaks', title: 'زراعة مصدات الرياح' },
  { phase_type: 'handover', title: 'تشطيب وتسليم المشروع' },
]

const nameOf = (title: unknown) =>
  String(title ?? '')
    .trim()
    .toLowerCase()

/** Those of the `wanted` phases that a farm lacks; phases are known by their titles alone. */
export function missingPhases<Wanted extends { title?: unknown }>(
  wanted: readonly Wanted[],
  there: readonly { title?: unknown }[],
) {
  const titles = new Set(there.map(({ title }) => nameOf(title)))
  return wanted.filter(({ title }) => !titles.has(nameOf(title)))
}

/** How far something of this status has come, where nothing more is known. */
export const percentOfStatus = (status: string | undefined) =>
  status === 'completed' ? 100 : status === 'in_progress' ? 50 : 0

export const percentOf = (phase: FarmPhase) => amountOf(phase.completion_pct)

/** The mean of some percentages as a whole one; 0 of none. */
export const meanPercent = (percents: readonly number[]) =>
  percents.length === 0 ? 0 : Math.round(sumOf(percents, Number) / percents.length)

export const establishmentProgress = (phases: readonly FarmPhase[]) =>
  meanPercent(phases.map((phase) => phase.completion_pct ?? percentOfStatus(phase.status)))

/** The cost of a phase as somebody may see it: an investor sees only what was released. */
export const visibleCost = (phase: FarmPhase, isInvestor: boolean) =>
  isInvestor && !phase.show_cost_to_investor ? null : phase.phase_cost

type Completion = { status?: unknown; completion_pct?: unknown; completed_at?: unknown }

/** A change with its time of completion, which follows the status; what was completed keeps its own. */
export function withCompletionTime<Change extends Completion>(change: Change, stored?: Completion) {
  if (change.status === undefined) return change
  if (applyChange(change.status, undefined) !== 'completed')
    return { ...change, completed_at: null }
  const earlier = stored?.status === 'completed' ? stored.completed_at : null
  return { ...change, completed_at: earlier ?? change.completed_at ?? new Date().toISOString() }
}

/** A change to a phase as it is booked: percentage, status and time of completion follow each other. */
export function withCompletion<Change extends Completion>(
  change: Change,
  stored?: Completion,
): Change {
  const timed = (more: object) => withCompletionTime({ ...more, ...change }, stored)
  if (change.status !== undefined) {
    // Only an open phase keeps how far it has come: one that is opened again is no longer whole.
    const percent = change.status === 'completed' ? null : stored?.completion_pct
    const isOpen = percent != null && percent !== 100
    return timed({ completion_pct: isOpen ? percent : percentOfStatus(String(change.status)) })
  }
  if (change.completion_pct === undefined) return change
  const percent = Number(change.completion_pct)
  if (percent === 0) return { ...change, completed_at: null }
  return timed({ status: percent === 100 ? 'completed' : 'in_progress' })
}

const cost = new Intl.NumberFormat('ar-SA', { maximumFractionDigits: 3 })

/** The cost of a phase for people to read; null when there is none, which is not the same as 0. */
export function formatPhaseCost(value: Amount | undefined) {
  const amount = typeof value === 'string' ? parseFloat(value) : value
  return amount == null || Number.isNaN(amount) ? null : cost.format(amount)
}
