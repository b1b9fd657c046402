import { SALE_TYPE_LABELS } from '@/features/farm-records'
import type { FieldWords, RefusedArea, WriteWords } from '@/ui/forms/refused-area'
import { ANIMAL_HEALTH_META, ANIMAL_STATUS_META } from './animals/animal'
import {
  BIRTH_GENDER_LABELS,
  BIRTH_HEALTH_META,
  BIRTH_TYPE_LABELS,
  birthStatuses,
} from './births/birth'
import { RefusedHerdSale } from './herd/refused-herd-sale'
import { RefusedRegisterEntry } from './refused-register-entry'

const shared: FieldWords = {
  tag: 'رقم الوسم',
  breed: 'السلالة',
  gender: ['الجنس', BIRTH_GENDER_LABELS],
  treatments: 'العلاج',
  medicine: 'الدواء',
  reason: 'السبب',
  treatment: 'العلاج',
  treatment_reason: 'سبب العلاج',
  vaccines: 'اللقاح',
  'vaccines.type': 'النوع',
}

const weight: WriteWords = {
  kind: 'وزن',
  fields: { month_num: 'الشهر', weight_kg: 'الوزن (كغ)', weighed_at: 'تاريخ الوزن' },
}

export const refused: RefusedArea = {
  forms: [RefusedRegisterEntry, RefusedHerdSale],
  writes: {
    '/farms/*/projects/*/mothers': {
      kind: 'حيوان',
      fields: {
        ...shared,
        birth_year: 'سنة الميلاد',
        age_years: 'العمر (سنة)',
        status: ['الحالة', ANIMAL_STATUS_META],
        health_status: ['الحالة الصحية', ANIMAL_HEALTH_META],
        purchase_date: 'تاريخ الشراء',
        purchase_price: 'سعر الشراء',
        weight_kg: 'الوزن عند الشراء (كغ)',
        pregnancy_date: 'تاريخ الحمل',
        vaccinated: 'مُلقَّح',
        vaccine_type: 'اللقاح',
        vaccine_count_year: 'عدد اللقاحات في السنة',
      },
    },
    '/farms/*/projects/*/births': {
      kind: 'مولود',
      fields: {
        ...shared,
        birth_number: 'رقم الولادة',
        birth_date: 'تاريخ الولادة',
        mother_id: 'الأم',
        birth_type: ['نوع الولادة', BIRTH_TYPE_LABELS],
        live_count: 'أحياء',
        dead_count: 'نافقة',
        birth_weight_kg: 'وزن الولادة (كغ)',
        transferred_to_mothers: 'نُقل للسجل',
        status: ['الحالة', birthStatuses(null)],
        health_status: ['الحالة الصحية', BIRTH_HEALTH_META],
        vaccine: 'اللقاح',
      },
    },
    '/farms/*/projects/*/births/*/transfer': { kind: 'مولود إلى سجل القطيع', verb: 'نقل' },
    '/farms/*/projects/*/mothers/*/weights': weight,
    '/farms/*/projects/*/births/*/weights': weight,
    '/farms/*/projects/*/livestock-sale': {
      kind: 'بيع مواشٍ',
      fields: { sale_type: ['النوع المباع', SALE_TYPE_LABELS], price: 'السعر الإجمالي' },
    },
  },
}
