import type { Amount } from '../../lib/amount'

/** One entry in the log of a piece of equipment: work that was done, or a fault. */
export type MaintenanceLog = {
  id: string
  date: string
  type: string
  description?: string | null
  cost?: Amount
  next_maintenance?: string | null
  reported_by_name?: string | null
}

/** The kinds of work that can be logged on a farm's equipment. */
export const EQUIPMENT_MAINTENANCE_TYPES = {
  periodic: 'صيانة دورية',
  repair: 'إصلاح',
  inspection: 'فحص',
  part_replacement: 'استبدال قطعة',
}

export const MAINTENANCE_TYPE_LABELS = {
  ...EQUIPMENT_MAINTENANCE_TYPES,
  issue_report: 'بلاغ عطل',
  maintenance: 'صيانة',
  oil_change: 'تغيير زيت',
  tire: 'إطارات',
  filter: 'فلتر',
  battery: 'بطارية',
  other: 'أخرى',
}

/**
 * In an asset's log, an entry's type is free text. The first of these words decides: «إصلاح العطل»
 * is work, «عطل بعد الصيانة» a fault.
 */
const TYPE_WORDS = /(?<fault>بلاغ|عطل|عطال|خلل)|صيان|دوري|صلاح|تصليح|فحص|تبد[اي]ل|تغيير/

const firstTypeWord = (type: string) => TYPE_WORDS.exec(type.replace(/[\u064b-\u0652]/g, ''))

export const isFaultReport = (type: string) =>
  type === 'issue_report' || !!firstTypeWord(type)?.groups?.fault

/** Whether an entry is certainly about work that was done: neither a fault nor any other remark. */
export const isKnownWork = (type: string) =>
  !isFaultReport(type) &&
  (!!firstTypeWord(type) || Object.entries(MAINTENANCE_TYPE_LABELS).flat().includes(type.trim()))
