import { ROLE_LABELS } from '@/lib/roles'
import { ALL_PAGE_TARGETS, getPageLabel, SECTION_TYPE_LABELS } from '@/lib/sections'
import type { FieldWords, RefusedArea } from '@/ui/forms/refused-area'
import { FARM_TABS, FLOW_TYPES } from './sections/pages'
import { RefusedSection } from './sections/section-form-modal'
import { SECTION_INPUTS } from './sections/section-inputs'

const pageKeys = [
  ...ALL_PAGE_TARGETS,
  ...FARM_TABS.flatMap((tab) => FLOW_TYPES.map((flow) => `${tab}_${flow}`)),
]

const contentWords = Object.values(SECTION_INPUTS).flatMap(({ inputs, newItem }) =>
  inputs.map(({ key, label }) => [`${newItem ? 'items' : 'content'}.${key}`, label]),
)

const fields: FieldWords = {
  ...Object.fromEntries(contentWords),
  type: ['نوع القسم', SECTION_TYPE_LABELS],
  'content.type': null,
  page_target: ['الصفحة', pageKeys.map((value) => ({ value, label: getPageLabel(value) }))],
  is_visible: 'ظاهر للمستخدمين',
  visible_roles: ['الأدوار', ROLE_LABELS],
  items: 'عنصر',
}

export const refused: RefusedArea = {
  forms: [RefusedSection],
  writes: {
    '/sections': { kind: 'قسم محتوى', fields },
    '/sections/*/duplicate': { verb: 'نسخ', kind: 'قسم محتوى' },
    '/sections/reorder': { verb: 'ترتيب', kind: 'أقسام المحتوى', fields: { items: null } },
  },
}
