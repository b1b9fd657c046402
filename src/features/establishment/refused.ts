import { readCopiedField } from '@/lib/offline/record-names'
import type { RefusedWrite } from '@/lib/offline/refused-writes'
import type { FieldWords, RefusedArea, WriteWords } from '@/ui/forms/refused-area'
import { parseInfraFields } from './infra-items'
import { INFRA_SECTIONS } from './infra-sections'
import { STANDARD_PHASES } from './phases'
import { INFRA_STATUS, INFRA_STATUS_MANAGE, PHASE_STATUS } from './statuses'

const PHASE_TYPES = STANDARD_PHASES.map(({ phase_type, title }) => ({
  value: phase_type,
  label: title,
}))

const phase: FieldWords = {
  title: 'اسم المرحلة',
  status: ['الحالة', PHASE_STATUS],
  completion_pct: 'نسبة الإنجاز',
  phase_cost: 'تكلفة المرحلة',
  show_cost_to_investor: 'إظهار التكلفة للمستثمر',
}

/** The values of a section's own fields travel as JSON in its notes. */
function withDetails(body: unknown, sectionKey: unknown, words: FieldWords) {
  const details = parseInfraFields(Object(body).notes)
  const fields = { ...words }
  for (const { key, label, unit } of INFRA_SECTIONS.find(({ key }) => key === sectionKey)?.fields ??
    []) {
    fields[`notes.${key}`] = unit ? `${label} (${unit})` : label
  }
  const filled = Object.entries(details).filter(([, value]) => value !== '')
  if (!Object(body).notes?.startsWith('{')) return { fields }
  return { fields, unpacked: { ...Object(body), notes: Object.fromEntries(filled) } }
}

/** The same keys read differently on the two kinds of farm; where that isn't known, both are said. */
function statusesOf(flowType: unknown) {
  if (flowType) return flowType === 'manage' ? INFRA_STATUS_MANAGE : INFRA_STATUS
  return Object.entries(INFRA_STATUS_MANAGE).map(([value, { label }]) => ({
    value,
    label: [INFRA_STATUS[value]?.label, label].filter(Boolean).join(' / '),
  }))
}

async function sectionWords({ path, body }: RefusedWrite): Promise<WriteWords> {
  const [, , farmId = '', , id = ''] = path.split('/')
  const sectionKey = Object(body).item_type ?? (await readCopiedField(id, 'item_type'))
  const statuses = statusesOf(await readCopiedField(farmId, 'flow_type'))
  return {
    kind: 'بنية تحتية',
    ...withDetails(body, sectionKey, { label: 'القسم', status: ['الحالة', statuses] }),
  }
}

export const refused: RefusedArea = {
  writes: {
    '/farms/*/infrastructure': sectionWords,
    '/farms/*/phases': { kind: 'مرحلة', fields: phase },
    '/farms/*/phases/bulk': {
      kind: 'المراحل المعيارية',
      fields: { phases: 'المرحلة', 'phases.status': null, 'phases.show_cost_to_investor': null },
    },
    '/farms/*/phases/sync': async ({ body }) => ({
      kind: 'مرحلة',
      verb: 'تحديث',
      ...withDetails(body, Object(body).infra_key, {
        ...phase,
        phase_type: ['المرحلة', PHASE_TYPES],
      }),
    }),
  },
}
