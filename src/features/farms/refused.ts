import {
  FARM_STATUS_LABELS,
  FLOW_TYPE_LABELS,
  SOIL_TYPE_LABELS,
  WATER_SOURCE_LABELS,
} from '@/features/farm-records'
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedFarm } from './creation/add-farm'
import { MANAGEMENT_TYPES } from './creation/manage-farm-flow'

export const refused: RefusedArea = {
  forms: [RefusedFarm],
  writes: {
    '/farms': {
      kind: 'مزرعة',
      fields: {
        farm_code: 'رقم المزرعة',
        flow_type: ['النوع', FLOW_TYPE_LABELS],
        owner_name: 'المالك',
        investor_id: 'العميل / المستثمر',
        assigned_engineer_id: 'المهندس المسؤول',
        region: 'المنطقة',
        land_price: 'سعر المزرعة / الأرض',
        area_total: 'المساحة الإجمالية (دونم)',
        area_cultivated: 'المساحة المزروعة (دونم)',
        soil_type: ['نوع التربة', SOIL_TYPE_LABELS],
        water_source: ['مصدر المياه', WATER_SOURCE_LABELS],
        has_electricity: 'الكهرباء',
        has_roads: 'طرق الوصول',
        status: ['الحالة', FARM_STATUS_LABELS],
        establishment_date: 'تاريخ التأسيس',
        management_type: ['نوع الإدارة', MANAGEMENT_TYPES],
        management_start_date: 'تاريخ بدء الإدارة',
        management_end_date: 'تاريخ انتهاء العقد',
        projects: 'المشروع',
      },
    },
    '/farms/*/employees': { kind: 'موظف من المزرعة' },
    '/farms/*/files': {
      kind: 'ملف',
      fields: { file_name: 'اسم الملف', file_type: null, file_size: null },
    },
  },
}
