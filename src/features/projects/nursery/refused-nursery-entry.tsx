/*
 * Reopens a refused nursery entry in the form it was typed in. The request path selects the form,
 * and the ids come from the refused values merged over `about`.
 */
import {
  type EnteredRecord,
  type NurseryItem,
  useFarmDetail,
  useNurseryItems,
} from '@/features/farm-records'
import { getCurrencySymbol } from '@/lib/currencies'
import { type ReopenedFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { AddItemModal, CostModal, RestockModal, SellModal } from './nursery-forms'

/**
 * `/nursery/items/a1/sell` gives the id a1 and the action sell, `/nursery/cost` fills only the
 * last group, and `/nursery/items` fills none, which means a new item.
 */
const NURSERY_PATH = /^\/nursery\/(?:items(?:\/([^/]+)\/(sell|restock))?|(cost))$/

/** Brings a nursery's refused item, sale, production or cost back into its form. */
export const RefusedNurseryEntry = () => (
  <ReopenRefused<EnteredRecord> kind={NURSERY_PATH}>
    {(form, path, about) => <RefusedForm {...form} path={path} about={about as EnteredRecord} />}
  </ReopenRefused>
)

type RefusedFormProps = ReopenedFormProps<EnteredRecord> & {
  path: string
  about: EnteredRecord | undefined
}

function RefusedForm({ path, about, prefill, onClose }: RefusedFormProps) {
  const [, itemId = '', action, cost] = NURSERY_PATH.exec(path)!
  // A sale's path and body name neither farm nor project, so these are in `about`.
  const { farm_id = '', project_id, project } = { ...about, ...prefill }
  const place = { farm_id, project_id: project_id ?? '' }
  const { farm } = useFarmDetail(farm_id)
  const { rows, loading } = useNurseryItems({ id: place.project_id, farm_id })
  const name = String(about?.extra_data?.nursery_item_name ?? '')
  // Used when the item is no longer listed, so the form can still name it. Its count of 0 makes
  // the sale schema refuse any quantity.
  const gone: NurseryItem = { ...place, id: itemId, name, category: '', count: 0 }
  const item = rows.find(({ id }) => id === itemId) ?? gone
  // Hidden while items load, so the form does not appear before the real item can be found.
  const sheet = {
    symbol: getCurrencySymbol(farm?.currency),
    visible: !loading,
    prefill,
    onClose,
  }
  if (cost) return <CostModal {...sheet} place={place} project={project} />
  if (action === 'sell') return <SellModal {...sheet} item={item} project={project} />
  if (action === 'restock') return <RestockModal {...sheet} item={item} project={project} />
  return <AddItemModal {...sheet} place={place} />
}
