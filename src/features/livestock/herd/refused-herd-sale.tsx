/*
 * Rebuilds the sale dialog from a refused request. The farm and the project are read from the
 * request's path, the kind of animal and the typed values from its body, and the balance from the
 * herd as it stands now. Until both queries are done no row is passed, which keeps the dialog
 * closed.
 */
import {
  type LivestockSale,
  SALE_TYPE_LABELS,
  summaryOf,
  unsoldCalves,
  useFarmDetail,
  useProjectSummaries,
} from '@/features/farm-records'
import { Colors } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { type ReopenedFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { type SaleRow, saleRows } from './herd-figures'
import { SellDialog } from './sell-dialog'

/**
 * The groups are the farm's id and the project's id, in the order in which RefusedSale takes them
 * apart.
 */
const SALE_PATH = /^\/farms\/([^/]+)\/projects\/([^/]+)\/livestock-sale$/

/** Brings a refused sale from a herd back into its form. */
export const RefusedHerdSale = () => (
  <ReopenRefused<LivestockSale> kind={SALE_PATH}>
    {(form, path) => <RefusedSale {...form} path={path} />}
  </ReopenRefused>
)

function RefusedSale({
  path,
  prefill,
  onClose,
}: ReopenedFormProps<LivestockSale> & { path: string }) {
  // The assertion relies on ReopenRefused passing only paths that match SALE_PATH; for another
  // path `exec` gives null and this line throws.
  const [, farm_id = '', id = ''] = SALE_PATH.exec(path)!
  const { farm, projects, loading } = useFarmDetail(farm_id)
  const summaries = useProjectSummaries(farm_id)
  const project = projects.find((one) => one.id === id)
  const { sale_type = '', newborn_id } = prefill
  const rows = project ? saleRows(project, summaryOf(project, summaries.data)) : []
  /** Shows that nothing is left to sell if the herd no longer exists. */
  const none: SaleRow = {
    saleType: sale_type,
    label: SALE_TYPE_LABELS[sale_type] ?? '',
    group: 'ungrouped',
    count: 0,
    available: 0,
    color: Colors.light.primary,
  }
  const row = rows.find(({ saleType }) => saleType === sale_type) ?? none
  // A calf that is no longer among the unsold is still passed on by its bare id. Without that the
  // dialog would ask for a number and sell any animals of the kind.
  const calf = project && unsoldCalves(project).find((one) => one.id === newborn_id)
  return (
    <SellDialog
      project={project ?? { id, farm_id, name: '', project_type: '' }}
      row={loading || summaries.loading ? undefined : row}
      calf={newborn_id ? (calf ?? { id: newborn_id }) : undefined}
      currencySymbol={getCurrencySymbol(farm?.currency)}
      prefill={prefill}
      onClose={onClose}
    />
  )
}
