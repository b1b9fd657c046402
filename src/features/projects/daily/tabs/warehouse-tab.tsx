import { stockChangeOf, useDailyRecords } from '@/features/farm-records'
import { GeneralWarehouseSection, useProjectStock } from '@/features/stock'
import { amountOf, sumOf } from '@/lib/amount'
import { formatQuantity } from '@/ui/format'
import { Column } from '@/ui/layout'
import { CurrentStockCard } from '../current-stock-card'
import { CutOffNote } from '../cut-off-note'
import { FIGURE_COLORS, isAboveZero } from '../recorded-project'
import { FigureCard, RecordTab, type RecordTabProps } from './record-tab'

export function WarehouseTab({ project, currency, ...tab }: RecordTabProps) {
  const list = useDailyRecords(project)
  const { data: row, loading } = useProjectStock(project)
  const rows = list.rows.filter((record) => isAboveZero(record.stored_quantity))
  const listed = row?.isExpected ? null : row
  const isCounted = !listed && !loading && list.isKnown
  const stock = isCounted ? sumOf(list.rows, stockChangeOf) : amountOf(row?.current_stock)
  const target = {
    farmId: project.farm_id,
    projectId: project.id,
    inventoryId: listed?.id ?? null,
    projectName: project.name,
    projectType: project.project_type,
    currentStock: stock,
    stockUnit: row?.stock_unit || rows.find((record) => record.production_unit)?.production_unit,
  }
  return (
    <RecordTab
      {...tab}
      list={{ ...list, loading: list.loading || loading }}
      rows={rows}
      summary={
        stock === 0 ? null : (
          <>
            <CurrentStockCard
              target={target}
              isWaiting={!!row?.waiting}
              canSell={tab.canEdit}
              currency={currency}
              sellLabel="بيع من المخزن"
            />
            {isCounted ? <CutOffNote list={list} /> : null}
          </>
        )
      }
      addLabel="تحديث المخزون"
      title="سجل المخزون"
      empty={stock === 0 ? { icon: 'archive', title: 'لا توجد بيانات مخزن' } : null}
      card={(record) => (
        <FigureCard
          record={record}
          figure={formatQuantity(record.stored_quantity, record.production_unit)}
          color={FIGURE_COLORS.stored}
        />
      )}
      footer={
        <Column style={{ marginTop: 12 }}>
          <GeneralWarehouseSection farmId={project.farm_id} canEdit={tab.canEdit} />
        </Column>
      }
    />
  )
}
