/*
 * Shows a farm's total costs, revenue and profit, and lets those who may configure the farm choose
 * which of them the investor sees. `FIGURES` ties each visibility key to its texts, its colour and
 * the field of the summary that holds its amount. `FarmMoneyCard` filters that table by the user's
 * rights, and `Figures` loads the summary and draws what is left. The state of the switches comes
 * from the parent, so a save begun elsewhere on the page also locks the switches here.
 */
import { ActivityIndicator } from 'react-native'
import {
  FARM_MONEY_KEYS,
  type Farm,
  type FarmProject,
  type FarmRights,
} from '@/features/farm-records'
import { useFarmSummary } from '@/features/finance'
import { Colors, HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatFigure } from '@/ui/format'
import { FourStatGrid } from '@/ui/figures/four-stat-grid'
import { Loaded } from '@/ui/states/loaded'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import type { useFarmVisibility } from './use-investor-visibility'
import { VisibilitySwitch } from './visibility-switch'

/**
 * `as const` keeps each `total` a literal, which lets `money[total]` be checked by type. The order
 * is that of the switches and tiles on screen.
 */
const FIGURES = [
  {
    key: FARM_MONEY_KEYS.costs,
    label: 'إجمالي التكاليف',
    icon: 'trending-down',
    total: 'totalCosts',
    color: HUES.red,
  },
  {
    key: FARM_MONEY_KEYS.revenue,
    label: 'إجمالي الإيرادات',
    icon: 'trending-up',
    total: 'revenue',
    color: HUES.green,
  },
  {
    key: FARM_MONEY_KEYS.profit,
    label: 'صافي الربح',
    icon: 'dollar-sign',
    total: 'netProfit',
    color: HUES.amber,
  },
] as const

type FarmMoneyCardProps = {
  farm: Farm
  projects: FarmProject[]
  rights: FarmRights
  /** From the page, which may have more switches: only one is saved at a time. */
  switches: ReturnType<typeof useFarmVisibility>
}

/** The money of the whole farm, with switches for what its investor sees of it. */
export function FarmMoneyCard({ farm, projects, rights, switches }: FarmMoneyCardProps) {
  const { isVisible, savingKey, setVisible } = switches
  // Only read-only users are limited by the switches; others see all three figures even when these
  // are hidden from the investor. If just the profit is switched off, a read-only user is left
  // with costs and revenue.
  const shown = FIGURES.filter(({ key }) => !rights.isReadOnly || isVisible(key))
  // Returning here also keeps `Figures` from mounting, so its summary hook doesn't run when there
  // is nothing to show.
  if (shown.length === 0) return null
  return (
    <TitledCard
      icon="bar-chart-2"
      title="الملخص المالي الكلي للمزرعة"
      action={savingKey && <ActivityIndicator size="small" color={Colors.light.primary} />}
    >
      {rights.isReadOnly ? null : (
        <Text size={13} color="mutedForeground">
          ملخص مالي شامل لجميع مشاريع المزرعة — تحكم في ما يُعرض للعميل / المستثمر.
        </Text>
      )}
      <Figures farm={farm} projects={projects} shown={shown} />
      {rights.canConfigure ? (
        <>
          <Text weight="semibold">إظهار للعميل / المستثمر:</Text>
          {FIGURES.map(({ key, label, icon }) => (
            <VisibilitySwitch
              key={key}
              icon={icon}
              label={label}
              value={isVisible(key)}
              disabled={savingKey !== null}
              onChange={(value) => setVisible(key, value)}
            />
          ))}
        </>
      ) : null}
    </TitledCard>
  )
}

type FiguresProps = Pick<FarmMoneyCardProps, 'farm' | 'projects'> & {
  shown: (typeof FIGURES)[number][]
}

/**
 * A component of its own, so that its hook can sit behind the early return of `FarmMoneyCard`
 * without breaking the rules of hooks.
 */
const Figures = ({ farm, projects, shown }: FiguresProps) => {
  const summary = useFarmSummary(farm.id, projects, farm.investor_visibility)
  // The full grid takes the whole summary, so it is used only when no figure is filtered out;
  // otherwise tiles show just the permitted ones. An undefined amount becomes a dash, while 0 is
  // formatted as a number. A negative amount turns red: a profit of -500 is red, not amber.
  return (
    <Loaded inline record={summary}>
      {(money) =>
        shown.length === FIGURES.length ? (
          <FourStatGrid currencySymbol={getCurrencySymbol(farm.currency)} {...money} />
        ) : (
          <FigureTiles
            figures={shown.map(({ label, total, color }) => ({
              label,
              value: money[total] === undefined ? '—' : formatFigure(money[total], 0),
              color: (money[total] ?? 0) < 0 ? HUES.red : color,
            }))}
          />
        )
      }
    </Loaded>
  )
}
