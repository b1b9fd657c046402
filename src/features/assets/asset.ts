import type { Amount } from '@/lib/amount'
import { apiGet } from '@/lib/api'
import {
  type Filters,
  readRows,
  type RecordKind,
  usePagedRecords,
  type Waiting,
  type UnseenWrite,
  WEEK,
  withChange,
  withWaitingWrite,
} from '@/lib/records'
import { READ_BY_INVESTOR } from '@/ui/forms/investor-visible-notes'
import type { StatusTable } from '@/ui/status-badge'

export type Asset = {
  id: string
  asset_code: string
  name: string
  asset_type: string
  status: string
  model?: string | null
  serial_number?: string | null
  current_location?: string | null
  /** In dollars, like all amounts of assets. */
  price?: Amount
  notes?: string | null
  branch_id?: string | null
  farm_id?: string | null
  farms?: { name: string } | null
  /** The id of an employee's record. */
  assigned_to?: string | null
  assigned_to_name?: string | null
  assigned_date?: string | null
  last_maintenance?: string | null
  next_maintenance?: string | null
}

/** The hint under texts about an asset. If the asset belongs to a farm, an investor reads them. */
export const investorHint = (farmId?: string | null) => (farmId ? READ_BY_INVESTOR : undefined)

type CustodyLog = {
  id: string
  to_employee?: string | null
  to_employee_name?: string | null
  from_employee_name?: string | null
  transfer_date: string
  location?: string | null
  notes?: string | null
}

type AssetMaintenanceLog = {
  id: string
  maintenance_date: string
  /** A key of the known types, or free text. */
  maintenance_type: string
  description?: string | null
  cost?: Amount
  next_maintenance?: string | null
}

export const ASSET_TYPE_LABELS = {
  tractor: 'جرار',
  car: 'سيارة',
  sprayer: 'رشاش',
  treatment_machine: 'ماكينة معالجة',
  pump: 'مضخة',
  generator: 'مولد كهربائي',
  tank: 'خزان',
  pruning_tools: 'أدوات تقليم',
  irrigation_tools: 'أدوات ري',
  fence_tools: 'أدوات سياج',
  apiary_equipment: 'معدات نحل',
  livestock_equipment: 'معدات مواشي',
  agricultural_equipment: 'معدات زراعية',
}

export const ASSET_STATUS_CONFIG: StatusTable = {
  available: { label: 'متاح', variant: 'success' },
  in_use: { label: 'قيد الاستخدام', variant: 'info' },
  under_maintenance: { label: 'تحت الصيانة', variant: 'warning' },
  damaged: { label: 'تالف', variant: 'danger' },
  retired: { label: 'مسحوب', variant: 'muted' },
  transferred: { label: 'محوّل', variant: 'default' },
  lost: { label: 'مفقود', variant: 'danger' },
  reserved: { label: 'محجوز', variant: 'warning' },
}

const offlineCopyFor =
  (seconds: number): RecordKind<Asset>['offlineCopy'] =>
  (filters) =>
    Object.keys(filters).length === 0 ? { key: 'assets_list', seconds } : undefined

const handedOverAssetId = ({ method, path }: UnseenWrite) =>
  method === 'POST' ? /^\/assets\/([^/]+)\/custody-logs$/.exec(path)?.[1] : undefined

/** A waiting hand-over also changes who has the asset, unless there was a later one. */
const withAssetWrite =
  (filters: Filters = {}) =>
  (assets: Waiting<Asset>[], write: UnseenWrite) => {
    const id = handedOverAssetId(write)
    if (!id) return withWaitingWrite(assetKind, filters)(assets, write)
    const { to_employee, transfer_date: assigned_date } = write.body as CustodyLog
    const holder = { assigned_to: to_employee || null, assigned_to_name: null, assigned_date }
    return assets.map((asset) =>
      asset.id === id && (asset.assigned_date ?? '') <= assigned_date
        ? withChange(asset, write, holder)
        : asset,
    )
  }

export const assetKind: RecordKind<Asset> = {
  path: '/assets',
  searched: ['name', 'asset_code'],
  fallbacks: {
    read: 'خطأ في تحميل الأصول',
    create: 'فشل إنشاء الأصل',
    update: 'فشل تحديث الأصل',
    archive: 'فشل حذف الأصل',
  },
  readPage: (_, filters) =>
    readRows(`/assets?${new URLSearchParams(filters as Record<string, string>)}`),
  storedIn: (id) => ({ path: `/assets/${id}` }),
  offlineCopy: offlineCopyFor(3600),
  // Clears the former holder's name and date, and the former farm's name.
  changesInRow: (body) => ({
    ...body,
    ...('assigned_to' in body && { assigned_to_name: null, assigned_date: null }),
    ...('farm_id' in body && { farms: null }),
  }),
  applyWriteFor: withAssetWrite,
}

/** An employee's own assets, kept longer because they are needed in the field. */
export const ownAssetKind: RecordKind<Asset> = { ...assetKind, offlineCopy: offlineCopyFor(WEEK) }

export const custodyKind = (assetId: string): RecordKind<CustodyLog> => ({
  path: `/assets/${assetId}/custody-logs`,
  fallbacks: { save: 'فشل تسجيل التسليم' },
})

export const assetMaintenanceKind = (assetId: string): RecordKind<AssetMaintenanceLog> => ({
  path: `/assets/${assetId}/maintenance-logs`,
  fallbacks: { save: 'فشل تسجيل الصيانة' },
})

type AssetDetail = Waiting<Asset> & {
  custody_logs?: Waiting<CustodyLog>[]
  maintenance_logs?: Waiting<AssetMaintenanceLog>[]
}

/**
 * An asset with its two logs. It is read as a list of one, so that waiting writes show even when
 * nothing can be read: they are then applied to the asset as it was opened.
 */
export function useAssetDetail(opened: Asset | null) {
  const id = opened?.id ?? ''
  const { rows, ...state } = usePagedRecords<AssetDetail>({
    key: ['asset', id],
    page: async () => ({ rows: [await apiGet<AssetDetail>(`/assets/${id}`)], hasMore: false }),
    enabled: !!opened,
    applyWrite: (rows, write) => {
      const assets: AssetDetail[] = !opened || rows.some((row) => row.id === id) ? rows : [opened]
      return withAssetWrite()(assets, write).map((asset: AssetDetail) => ({
        ...asset,
        custody_logs: withWaitingWrite(custodyKind(id))(asset.custody_logs ?? [], write),
        maintenance_logs: withWaitingWrite(assetMaintenanceKind(id))(
          asset.maintenance_logs ?? [],
          write,
        ),
      }))
    },
  })
  const asset = rows.find((row) => row.id === id)
  return {
    asset,
    custody: { ...state, rows: asset?.custody_logs ?? [] },
    maintenance: { ...state, rows: asset?.maintenance_logs ?? [] },
  }
}

export type AssetLogs = Omit<ReturnType<typeof useAssetDetail>, 'asset'>
