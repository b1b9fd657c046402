type TreatmentEntry = { date: string; medicine: string; reason: string }
type VaccineEntry = { date: string; type: string }

/** What animals and births hold of their health. Older records have one treatment as a text. */
export type Health = {
  health_status?: string | null
  treatments?: TreatmentEntry[] | null
  vaccines?: VaccineEntry[] | null
  treatment?: string | null
  treatment_reason?: string | null
}

/** What is none of the known states counts as healthy. */
export const healthOf = ({ health_status }: Health) =>
  health_status === 'sick' || health_status === 'treated' ? health_status : 'healthy'

/** A record's health as a form holds it, the older single values turned into entries. */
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
