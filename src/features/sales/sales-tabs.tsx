/*
 * Describes the tabs of the sales screen and draws the row of chips that switches between them.
 * `SALES_TABS` is the one table for both: the chips take their label and icon from it, and the
 * screen takes the heading, the sources to wait for and the text of an empty list. The selected
 * tab is held by the caller, which also passes the entries to be counted. `SectionHeader` draws
 * the title above a group of cards.
 */
import type { ComponentProps } from 'react'
import { StyleSheet } from 'react-native'
import { Badge } from '@/ui/badge'
import { Colors, HUES } from '@/ui/colors'
import type { EmptyState } from '@/ui/states/empty-state'
import { FilterChip, FilterChipRow } from '@/ui/lists/filter-chip'
import { Heading } from '@/ui/heading'
import type { IconName } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { type SalesTab, SOURCES } from './sales-entries'
import type { useSalesSources } from './use-sales-sources'

/**
 * `heading` is left out where the screen writes its own section titles. `reads` names the sources
 * whose loading and errors concern the tab. An `icon` inside `empty` replaces the tab's icon in
 * the empty state, as the `all` tab does.
 */
type Tab = {
  label: string
  icon: IconName
  heading?: { title: string; color: string }
  reads: (keyof ReturnType<typeof useSalesSources>)[]
  empty: ComponentProps<typeof EmptyState>
}

/**
 * The order of the keys is the order of the chips. The `Record` type makes a new key in the result
 * of `entriesByTab` an error until it has a tab here.
 */
export const SALES_TABS: Record<SalesTab, Tab> = {
  all: {
    label: 'الكل',
    icon: 'layers',
    reads: ['opportunities', 'contracts', 'offers'],
    empty: {
      icon: 'trending-up',
      title: 'لا توجد مبيعات',
      description: 'لم يتم تسجيل أي مبيعات في التطبيق بعد',
    },
  },
  crm: {
    label: 'فرص CRM',
    icon: 'trending-up',
    heading: { title: 'فرص فريق CRM', color: SOURCES.crm.color },
    reads: ['opportunities'],
    empty: { title: 'لا توجد فرص', description: 'اضغط + لإضافة فرصة جديدة' },
  },
  manual: {
    label: 'مبيعات يدوية',
    icon: 'dollar-sign',
    heading: { title: 'المبيعات اليدوية', color: SOURCES.manual.color },
    reads: ['opportunities'],
    empty: { title: 'لا توجد مبيعات يدوية', description: 'اضغط + لتسجيل مبيعة يدوية' },
  },
  contracts: {
    label: 'العقود',
    icon: 'file-text',
    heading: { title: 'العقود', color: SOURCES.contract.color },
    reads: ['contracts'],
    empty: { title: 'لا توجد عقود', description: 'لم يتم إنشاء أي عقود بعد' },
  },
  offers: {
    label: 'العروض',
    icon: 'tag',
    heading: { title: 'العروض والفواتير', color: SOURCES.offer.color },
    reads: ['offers'],
    empty: { title: 'لا توجد عروض', description: 'لم يتم إنشاء أي عروض أسعار أو فواتير بعد' },
  },
  warehouse: {
    label: 'المخزن',
    icon: 'package',
    heading: { title: 'مخزون المزارع', color: HUES.azure },
    reads: ['stock'],
    empty: { title: 'لا توجد مخزونات', description: 'لم تُسجَّل أي كميات في مخازن المزارع بعد' },
  },
}

type SalesTabsProps = {
  selected: SalesTab
  onSelect: (tab: SalesTab) => void
  entries: Record<SalesTab, readonly unknown[]>
}

/**
 * `Object.keys` returns plain strings, so the cast gives them back their type as tabs.
 */
export const SalesTabs = ({ selected, onSelect, entries }: SalesTabsProps) => (
  <FilterChipRow plain style={styles.edgeToEdge}>
    {(Object.keys(SALES_TABS) as SalesTab[]).map((tab) => {
      const { label, icon } = SALES_TABS[tab]
      // This counts the tab's full list, so a stage filter on the CRM tab doesn't change it. A
      // count of 0 is left off the label, which also avoids showing «(0)» before the list has
      // loaded.
      const count = entries[tab].length
      return (
        <FilterChip
          key={tab}
          label={count > 0 ? `${label} (${count})` : label}
          icon={icon}
          accent="primary"
          selected={tab === selected}
          onPress={() => onSelect(tab)}
        />
      )
    })}
  </FilterChipRow>
)

type SectionHeaderProps = { title: string; color: string; count?: number }

/**
 * An undefined `count` means unknown and draws no badge, while 0 is a known count and does.
 * `color` is the badge's color, so it has no effect without a count.
 */
export const SectionHeader = ({ title, color, count }: SectionHeaderProps) => (
  <Row style={styles.section}>
    <Heading title={title} />
    {count === undefined ? null : (
      <Badge size="sm" label={String(count)} color={color} style={styles.count} />
    )}
  </Row>
)

/**
 * The negative margins let the row of chips extend 16 beyond its container on both sides.
 */
const styles = StyleSheet.create({
  edgeToEdge: { marginHorizontal: -16 },
  section: { paddingBottom: 6, borderBottomWidth: 1, borderColor: Colors.light.border },
  count: { alignSelf: 'center' },
})
