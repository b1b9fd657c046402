type TreatmentEntry = { date: string; medicine: string; reason: string }
type VaccineEntry = { date: string; type: string }

/** The health of an animal or a birth. Older records have one treatment, as a text. */
export type Health = {
  health_status?: string | null
  treatments?: TreatmentEntry[] | null
  vaccines?: VaccineEntry[] | null
  treatment?: string | null
  treatment_reason?: string | null
}

/** Any unknown status counts as healthy. */
export const healthOf = ({ health_status }: Health) =>
  health_status === 'sick' || health_status === 'treated' ? health_status : 'healthy'

/** Treatments and vaccinations for a form; the single values of older records become entries. */
export function healthValues(record: Health, olderVaccine?: string | null) {
  const { treatments, vaccines, treatment, treatment_reason } = record
  const older = treatment ? [{ date: '', medicine: treatment, reason: treatment_reason }] : []
  return {
    treatments: (treatments?.length ? treatments : older).map((entry) => ({
      ...entry,
      date: entry.date ?? '',
      reason: entry.reason ?? '',
    })),
    vaccines: vaccines?.length ? vaccines : olderVaccine ? [{ date: '', type: olderVaccine }] : [],
  }
}
