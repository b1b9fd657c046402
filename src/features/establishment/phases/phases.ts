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
  /** Free text, or details that were synced from the checklist. */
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

/** The `wanted` phases that a farm lacks. Phases are compared by their titles alone. */
export function missingPhases<Wanted extends { title?: unknown }>(
  wanted: readonly Wanted[],
  existing: readonly { title?: unknown }[],
) {
  const titles = new Set(existing.map(({ title }) => nameOf(title)))
  return wanted.filter(({ title }) => !titles.has(nameOf(title)))
}

/** The progress that a status stands for, if no percentage is known. */
export const percentOfStatus = (status: string | undefined) =>
  status === 'completed' ? 100 : status === 'in_progress' ? 50 : 0

export const percentOf = (phase: FarmPhase) => amountOf(phase.completion_pct)

/** The rounded mean; 0 if there are no percentages. */
export const meanPercent = (percents: readonly number[]) =>
  percents.length === 0 ? 0 : Math.round(sumOf(percents, Number) / percents.length)

export const establishmentProgress = (phases: readonly FarmPhase[]) =>
  meanPercent(phases.map((phase) => phase.completion_pct ?? percentOfStatus(phase.status)))

/** The cost of a phase as somebody may see it: an investor sees only what was released. */
export const visibleCost = (phase: FarmPhase, isInvestor: boolean) =>
  isInvestor && !phase.show_cost_to_investor ? null : phase.phase_cost

type Completion = { status?: unknown; completion_pct?: unknown; completed_at?: unknown }

/** Adds the time of completion to a change of status. What was completed before keeps its time. */
export function withCompletionTime<Change extends Completion>(change: Change, stored?: Completion) {
  if (change.status === undefined) return change
  if (applyChange(change.status, undefined) !== 'completed')
    return { ...change, completed_at: null }
  const earlier = stored?.status === 'completed' ? stored.completed_at : null
  return { ...change, completed_at: earlier ?? change.completed_at ?? new Date().toISOString() }
}

/**
 * A change to a phase as the server books it: a new status also sets the percentage, and a
 * percentage above 0 the status.
 */
export function withCompletion<Change extends Completion>(
  change: Change,
  stored?: Completion,
): Change {
  const timed = (more: object) => withCompletionTime({ ...more, ...change }, stored)
  if (change.status !== undefined) {
    // An open phase keeps its percentage; one that is reopened no longer has its 100 %.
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
