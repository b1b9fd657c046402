import {
  type FarmPhase,
  INFRA_SECTIONS,
  sectionsOfPhase,
  structuredFields,
} from '@/features/establishment'

/**
 * The facts that the checklist has written into a phase's notes; null if these are free text. Tanks
 * and stables both have a `capacity`, so the phase's own sections are searched first.
 */
export function parseStructuredNotes({
  notes,
  phase_type,
}: Pick<FarmPhase, 'notes' | 'phase_type'>) {
  const values = structuredFields(notes)
  if (!values) return null
  const fields = [...sectionsOfPhase(phase_type), ...INFRA_SECTIONS].flatMap(({ fields }) => fields)
  return Object.entries(values).flatMap(([key, stored]) => {
    const value = String(stored ?? '').trim()
    const field = fields.find((field) => field.key === key)
    return value
      ? [{ label: field?.label ?? key, value: field?.unit ? `${value} ${field.unit}` : value }]
      : []
  })
}
