/*
 * Flattens an investor's assets and equipment into one list of headings and items, so that a
 * single list can render everything. Assets come first, farm by farm, then those without a farm,
 * then the equipment. Each line carries a `shape` that tells which other field it has, and an `id`
 * of its own kind.
 */
import type { Asset } from '@/features/assets'
import type { FarmEquipment } from '@/features/equipment'
import { grouped } from '@/lib/grouped'
import type { IconName } from '@/ui/icon'

export type InvestorEquipment = FarmEquipment & {
  farm_id?: string | null
  farms?: { name: string } | null
}

export type HeadingLine = { icon: IconName; title: string; count?: string; minor?: boolean }

type AssetLine = { id: string } & (
  | { shape: 'heading'; heading: HeadingLine }
  | { shape: 'asset'; asset: Asset }
  | { shape: 'equipment'; equipment: InvestorEquipment }
)

/** Grouped by farm, in the order in which the farms first occur. */
const byFarm = <Thing extends { farm_id?: string | null }>(things: Thing[]) => [
  ...grouped(things, ({ farm_id }) => farm_id ?? ''),
]

const heading = (id: string, heading: HeadingLine): AssetLine => ({ id, shape: 'heading', heading })

/** Assets and equipment under the headings of their farms, as one list. */
export function assetLines(assets: Asset[], equipment: InvestorEquipment[]) {
  // Needs both the id and the joined farm, because the heading takes its name from `farms`. The
  // non-null assertions on `group[0]` below rest on this filter.
  const hasFarm = (asset: Asset) => !!asset.farm_id && !!asset.farms
  const farms = byFarm(assets.filter(hasFarm))
  const loose = assets.filter((asset) => !hasFarm(asset))
  const lines: AssetLine[] = []
  // The heading goes in directly before its group. Heading ids are built from prefixes, so one
  // farm's headings for assets and equipment stay distinct.
  const addAssets = (id: string, over: HeadingLine, group: Asset[]) =>
    lines.push(
      heading(id, over),
      ...group.map((asset) => ({ id: asset.id, shape: 'asset' as const, asset })),
    )

  for (const [farm, group] of farms) {
    const title = group[0]!.farms!.name
    addAssets(`assets ${farm}`, { icon: 'map-pin', title, count: `${group.length} أصول` }, group)
  }
  if (loose.length > 0)
    addAssets('loose', { icon: 'package', title: 'أصول غير مرتبطة بمزرعة' }, loose)
  if (equipment.length > 0) {
    const count = `${equipment.length} معدة`
    lines.push(heading('equipment', { icon: 'settings', title: 'معدات المزارع', count }))
  }
  // Equipment without a farm id is gathered under the key '' and, lacking a farm name, gets the
  // general title.
  for (const [farm, group] of byFarm(equipment)) {
    const title = group[0]!.farms?.name ?? 'مزرعة'
    // A farm with a single piece of equipment gets no heading, so its name isn't shown by this
    // list.
    if (group.length > 1)
      lines.push(heading(`equipment ${farm}`, { icon: 'map-pin', title, minor: true }))
    for (const one of group) lines.push({ id: one.id, shape: 'equipment', equipment: one })
  }
  // `farmCount` counts farms that have assets; a farm with equipment alone is not included.
  return { lines, farmCount: farms.length }
}
