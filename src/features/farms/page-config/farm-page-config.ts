import type { FarmType } from '@/features/farm-records'
import { iconName } from '@/ui/icon'
import { defaultInvestorTabs, defaultStaffTabs, type FarmTabEntry } from './default-farm-tabs'
import {
  DEFAULT_OVERVIEW_BLOCKS,
  type OverviewBlockEntry,
  SECTIONS_BOTTOM,
  SECTIONS_TOP,
} from './overview-blocks'

export type FarmAudience = 'staff' | 'investor'

/** Which tabs a farm's page offers and which blocks its overview shows, in their order. */
export type FarmPageConfig = Record<FarmType, FarmTypeConfig>
export type FarmTypeConfig = Record<FarmAudience, FarmTabEntry[]> &
  Partial<Record<`${FarmAudience}_blocks`, OverviewBlockEntry[]>>

/** What the server keeps: whatever an older app version saved, or nothing yet. */
export type StoredFarmPageConfig = Partial<Record<FarmType, Partial<FarmTypeConfig> | null>> | null

const defaultsOf = (type: FarmType): FarmTypeConfig => ({
  staff: defaultStaffTabs(type),
  investor: defaultInvestorTabs(type),
  staff_blocks: [...DEFAULT_OVERVIEW_BLOCKS],
  investor_blocks: [...DEFAULT_OVERVIEW_BLOCKS],
})

export const DEFAULT_FARM_PAGE_CONFIG: FarmPageConfig = {
  manage: defaultsOf('manage'),
  establish: defaultsOf('establish'),
}

/** Keeps every stored choice. Tabs that are new in the app follow at the end. */
export function mergeConfigWithDefaults(stored: StoredFarmPageConfig | undefined): FarmPageConfig {
  if (!stored?.manage && !stored?.establish) return DEFAULT_FARM_PAGE_CONFIG
  const merged = (type: FarmType): FarmTypeConfig => {
    const defaults = DEFAULT_FARM_PAGE_CONFIG[type]
    return {
      ...stored[type],
      staff: mergeTabsWithDefaults(stored[type]?.staff, defaults.staff),
      investor: mergeTabsWithDefaults(stored[type]?.investor, defaults.investor),
    }
  }
  return { manage: merged('manage'), establish: merged('establish') }
}

function mergeTabsWithDefaults(stored: FarmTabEntry[] = [], defaults: FarmTabEntry[]) {
  const known = new Map(defaults.map((entry) => [entry.id, entry]))
  const storedTabs = stored.map((entry) => ({
    ...known.get(entry.id),
    ...entry,
    icon: iconName(entry.icon, known.get(entry.id)?.icon ?? 'circle'),
    visible: entry.visible === true,
  }))
  const storedIds = new Set(stored.map((entry) => entry.id))
  return [...storedTabs, ...defaults.filter((entry) => !storedIds.has(entry.id))]
}

const audienceOf = (forInvestor: boolean): FarmAudience => (forInvestor ? 'investor' : 'staff')

export const getTabsForRole = (config: FarmPageConfig, type: FarmType, forInvestor: boolean) =>
  config[type][audienceOf(forInvestor)].filter((entry) => entry.visible)

/**
 * The overview's blocks, hidden ones included. The two places for content sections are always
 * visible, because sections are switched on and off one by one.
 */
export function getOverviewBlocksForRole(
  config: FarmPageConfig,
  type: FarmType,
  forInvestor: boolean,
): readonly OverviewBlockEntry[] {
  const stored = config[type][`${audienceOf(forInvestor)}_blocks`]
  if (!stored) return DEFAULT_OVERVIEW_BLOCKS
  const isSlot = (id: string) => id === SECTIONS_TOP.id || id === SECTIONS_BOTTOM.id
  const blocks = stored.map((block) => (isSlot(block.id) ? { ...block, visible: true } : block))
  const has = (id: string) => blocks.some((block) => block.id === id)
  if (!has(SECTIONS_TOP.id)) {
    const card = blocks.findIndex((block) => block.id === 'identity_card')
    // 3 is the place of `SECTIONS_TOP` in the defaults.
    blocks.splice(card < 0 ? 3 : card + 1, 0, SECTIONS_TOP)
  }
  return has(SECTIONS_BOTTOM.id) ? blocks : [...blocks, SECTIONS_BOTTOM]
}
