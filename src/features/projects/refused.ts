import {
  ALL_OPERATIONS,
  HERD_GROUPS,
  HERDS,
  NURSERY_CATEGORIES,
  PROJECT_STATUS_EXTENDED_LABELS,
  PROJECT_TYPE_LABELS,
  PROJECT_UNIT_LABELS,
  SALE_STATUS_LABELS,
} from '@/features/farm-records'
import type { FieldWords, RefusedArea } from '@/ui/forms/refused-area'
import { COST_METHOD_LABELS } from './crops/crop'
import { GENDERS, HEALTH } from './daily/form/animal-sections'
import { RefusedDailyRecord } from './daily/form/entry-form'
import { RefusedProject } from './forms/add-project-modal'
import { RefusedNurseryEntry } from './nursery/refused-nursery-entry'

const herdCounts: FieldWords = Object.fromEntries(
  Object.values(HERDS).flatMap((herd) =>
    herd
      ? HERD_GROUPS.flatMap((group) =>
          herd[group].places.map((place) => [place, herd[group].label]),
        )
      : [],
  ),
)

const crop: FieldWords = {
  crop_type: 'نوع الخضار',
  variety: 'الصنف / الهجين',
  planted_area: 'المساحة (دونم)',
  seedling_count: 'عدد الشتلات',
  harvest_frequency: 'تردد الحصاد',
  cost_method: ['طريقة التكاليف', COST_METHOD_LABELS],
  direct_cost: 'إجمالي التكاليف',
  direct_cost_date: null,
  costs: 'تكلفة',
  category: 'البند',
  production_entries: 'إنتاج',
}

const sale: FieldWords = { sale_price_per_unit: 'سعر بيع الوحدة', buyer_name: 'المشتري' }

const herdDay: FieldWords = {
  milk_quantity: 'الحليب (لتر/كغ)',
  mother_id: 'الأم',
  birth_id: 'رقم المولود',
  birth_date: 'تاريخ الولادة',
  birth_gender: ['جنس المولود', GENDERS],
  birth_status: ['حالة المولود', HEALTH],
  birth_transferred_to_sale: 'تحويل للبيع',
  birth_transfer_date: 'تاريخ التحويل',
  birth_sale_price: 'سعر بيع المولود',
  births_count: 'عدد المواليد',
  newborns_list: null,
  deaths_count: 'النفوق',
  deaths_reason: 'سبب النفوق',
  feed_type: 'نوع العلف',
  feed_quantity: 'كمية العلف (كغ)',
  treatment_notes: 'العلاج المُعطى',
  treatment_animal_ids: 'الحيوانات التي أخذت العلاج',
  vaccination_type: 'اللقاح',
  vaccine_animal_ids: 'الحيوانات التي أخذت اللقاح',
}

const poultryDay: FieldWords = {
  egg_count: 'عدد البيض',
  birds_count: 'عدد الطيور',
  hatch_batch_id: 'رقم الدفعة',
  hatch_count: 'الكتاكيت المفقوسة',
  hatch_healthy_count: 'عدد السليمة',
  hatch_dead_count: 'عدد النافقة',
}

const apiaryDay: FieldWords = {
  hive_count: 'عدد الخلايا',
  honey_quantity: 'إنتاج العسل (كغ)',
  hive_feeding: 'التغذية المُقدمة',
  hive_split_count: 'انقسام خلايا',
  hive_split_colony_id: 'معرّف الخلايا المنقسمة',
  colony_added_count: 'طوائف مضافة',
  colony_added_id: 'معرّف الطوائف الجديدة',
  queen_status: 'حالة الملكات',
  hive_inspection: 'تقرير فحص الخلايا',
}

export const refused: RefusedArea = {
  forms: [RefusedDailyRecord, RefusedProject, RefusedNurseryEntry],
  writes: {
    '/farms/*/projects': {
      kind: 'مشروع',
      fields: {
        ...herdCounts,
        ...crop,
        project_type: ['نوع المشروع', PROJECT_TYPE_LABELS],
        area: 'المساحة',
        unit: ['الوحدة', PROJECT_UNIT_LABELS],
        status: ['الحالة', PROJECT_STATUS_EXTENDED_LABELS],
        is_completed: 'مكتمل',
        details: 'التفاصيل',
        founding_capital: 'رأس المال التأسيسي',
        planting_date: 'تاريخ الزراعة',
        harvest_date: 'تاريخ الحصاد',
        livestock_code: 'رمز المشروع',
        fish_type: 'نوع السمك',
        show_costs_to_investor: 'إظهار التكاليف للمستثمر',
        show_revenue_to_investor: 'إظهار الإيرادات للمستثمر',
        show_profit_to_investor: 'إظهار الربح للمستثمر',
        total_count: null,
        head_count: null,
        revenues: null,
      },
    },
    '/daily-records': {
      kind: 'سجل يومي',
      fields: {
        ...sale,
        ...herdDay,
        ...poultryDay,
        ...apiaryDay,
        nursery_item_id: 'الصنف',
        operations_performed: ['العمليات المنفذة', ALL_OPERATIONS],
        production_quantity: 'كمية الإنتاج',
        production_unit: 'وحدة الإنتاج',
        costs_amount: 'التكاليف',
        costs_notes: 'تفاصيل التكاليف',
        sale_status: ['توزيع الإنتاج', SALE_STATUS_LABELS],
        sale_quantity: 'الكمية المباعة',
        stored_quantity: 'الكمية المخزنة',
        total_revenue: 'الإجمالي',
        general_note: 'البيان',
        warehouse_usages: null,
      },
    },
    '/nursery/items': {
      kind: 'صنف مشتل',
      fields: { category: ['الفئة', NURSERY_CATEGORIES], cost_price: 'تكلفة الوحدة' },
    },
    '/nursery/items/*/sell': {
      kind: 'بيع من المشتل',
      fields: { ...sale, quantity_sold: 'الكمية المباعة', sold_at: 'التاريخ' },
    },
    '/nursery/items/*/restock': {
      kind: 'إنتاج المشتل',
      fields: { quantity_added: 'العدد المنتج', cost_amount: 'تكلفة الإنتاج' },
    },
    '/nursery/cost': {
      kind: 'تكلفة المشتل',
      fields: {
        cost_amount: 'المبلغ',
        operations: ['العمليات المنفذة', ALL_OPERATIONS],
        cost_notes: 'تفاصيل التكلفة',
      },
    },
  },
}
