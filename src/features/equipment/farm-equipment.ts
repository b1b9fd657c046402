import { type Amount, sumOf } from '@/lib/amount'
import { apiDelete, apiPut } from '@/lib/api'
import { today } from '@/lib/dates'
import { ownChange, type OnlyChanges } from '@/lib/own-changes'
import { readRows, type RecordKind, useRecordList, useWrite } from '@/lib/records'
import { formatMoney } from '@/ui/format'
import { EQUIPMENT_FIELDS } from './equipment-fields'
import type { MaintenanceLog } from './maintenance'

export type FarmEquipment = {
  id: string
  name: string
  type: string
  status: string
  model?: string | null
  serial_number?: string | null
  /** In the farm's currency. Null: unknown; missing: hidden. */
  price?: Amount
  /** The name of whoever works with it, shown only without `assigned_employee_name`. */
  operator?: string | null
  assigned_employee_id?: string | null
  assigned_employee_name?: string | null
  notes?: string | null
  last_maintenance?: string | null
  next_maintenance?: string | null
}

type Maintained = Pick<FarmEquipment, 'status' | 'next_maintenance'>

/** From the due day on, unless the thing is retired. */
export const isMaintenanceDue = ({ status, next_maintenance: due }: Maintained) =>
  status !== 'retired' && !!due && due <= today()

export const personOf = (item: FarmEquipment) => item.assigned_employee_name || item.operator

export const hasPrice = ({ price }: { price?: Amount }) => (price ?? '') !== ''

export const priceText = (thing: { price?: Amount }, symbol: string) =>
  thing.price !== undefined && (hasPrice(thing) ? formatMoney(thing.price, symbol) : `— ${symbol}`)

/** The total price of those things that have one, and their number. */
export function worthOf(things: readonly { price?: Amount }[]) {
  const priced = things.filter(hasPrice)
  return { count: priced.length, total: sumOf(priced, ({ price }) => price) }
}

const listPath = (farmId: string) => `/farms/${farmId}/equipment`

export const equipmentKind = (farmId: string): RecordKind<FarmEquipment> => ({
  path: listPath(farmId),
  fallbacks: {
    read: 'فشل تحميل المعدات',
    offline: 'لا يوجد اتصال بالإنترنت ولا بيانات محفوظة',
    save: 'فشل حفظ المعدة',
    archive: 'فشل حذف المعدة',
  },
  readPage: () => readRows(listPath(farmId)),
  offlineCopy: () => ({ key: `farm:${farmId}:equipment`, seconds: 7200 }),
  // Otherwise a waiting change would still show the name of the former employee.
  changesInRow: (body) => ({ ...body, assigned_employee_name: body.operator }),
})

export const useFarmEquipment = (farmId: string) => useRecordList(equipmentKind(farmId))

/** The fields that are sent as null when they are empty. */
export const UNSET = { price: null, assigned_employee_id: null }

type Change = { shown: FarmEquipment; changes: OnlyChanges<Partial<FarmEquipment>> }

/** The server replaces the whole record, so unchanged fields are sent too, with their newest values. */
function updateEquipment(farmId: string, { shown, changes }: Change) {
  const path = listPath(farmId)
  const before = { ...UNSET, ...shown }
  const after = { ...before, ...changes }
  const body = Object.fromEntries(
    EQUIPMENT_FIELDS.map((name) => [name, ownChange(before[name], after[name])]),
  )
  return apiPut(`${path}/${shown.id}`, body, { storedIn: { path, id: shown.id } })
}

export function useEquipmentChanges(farmId: string) {
  const { save, archive } = equipmentKind(farmId).fallbacks
  const update = useWrite((change: Change) => updateEquipment(farmId, change), { fallback: save })
  // Never waits on the phone, because it also deletes the maintenance log, for good.
  const removal = useWrite(
    (id: string) => apiDelete(`${listPath(farmId)}/${id}`, undefined, { queue: false }),
    { record: (id) => id, fallback: archive },
  )
  return { update: update.run, remove: removal.run }
}

export function equipmentLogKind(farmId: string, id: string): RecordKind<MaintenanceLog> {
  const path = `${listPath(farmId)}/${id}/maintenance-logs`
  return {
    path,
    fallbacks: { read: 'فشل تحميل سجل الصيانة', save: 'فشل إضافة سجل الصيانة' },
    readPage: () => readRows(path),
    offlineCopy: () => undefined,
    created: {
      body: (entry) => Object.fromEntries(Object.entries(entry).filter(([, value]) => value)),
      row: (body: MaintenanceLog) => ({ description: null, ...body }),
    },
  }
}
