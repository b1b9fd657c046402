/*
 * Draws the row of chips with which the sections screen switches its view. The parent owns the
 * chosen view; a press only reports an id through onChoose, and the selection changes when the new
 * view comes back as a prop. The same ids serve useChosenInSight, which gets the layout of each
 * chip.
 */
import { Fragment } from 'react'
import { StyleSheet, View } from 'react-native'
import { type PageTarget, shortPageLabel } from '@/lib/sections'
import { Colors, HUES } from '@/ui/colors'
import { FilterChip, FilterChipRow } from '@/ui/lists/filter-chip'
import type { IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import { useChosenInSight } from '@/ui/bars/use-chosen-in-sight'
import { FARM_TABS, PAGE_GROUPS } from './pages'

type ViewChipsProps = { view: string; onChoose: (view: string) => void; farmTabsOnly: boolean }

/** The pages in their groups, between the farm picker and the media. */
export function ViewChips({ view, onChoose, farmTabsOnly }: ViewChipsProps) {
  // The hook is told the chosen id and, through noteLayout, the layout of each chip. Both must use
  // the same ids, or the chosen chip couldn't be matched to its layout.
  const { row, noteLayout } = useChosenInSight(view)
  // The wrapping View carries the key, needed because chipsOf returns an array, and reports the
  // layout under the chip's id. The accent is primary unless the caller names another, as the
  // media chip does.
  const chip = (id: string, label: string, icon?: IconName, accent = 'primary') => (
    <View key={id} onLayout={(event) => noteLayout(id, event)}>
      <FilterChip
        label={label}
        icon={icon}
        accent={accent}
        selected={id === view}
        onPress={() => onChoose(id)}
      />
    </View>
  )
  // The page itself is the id, so pressing such a chip hands its page key straight to onChoose.
  const chipsOf = (pages: PageTarget[]) => pages.map((page) => chip(page, shortPageLabel(page)))

  // For a single farm the picker, the page groups and the media are left out, and the farm tabs
  // stand without a group label.
  if (farmTabsOnly) return <FilterChipRow {...row}>{chipsOf(FARM_TABS)}</FilterChipRow>
  return (
    <FilterChipRow {...row}>
      {chip('farm_picker', 'المزارع', 'map')}
      <View style={styles.divider} />
      {PAGE_GROUPS.map(({ label, pages }) => (
        <Fragment key={label}>
          <Text size={12} color="mutedForeground" style={styles.group}>{`${label}:`}</Text>
          {chipsOf(pages)}
          <View style={styles.divider} />
        </Fragment>
      ))}
      {chip('media_library', 'الوسائط', 'image', HUES.violet)}
    </FilterChipRow>
  )
}

const styles = StyleSheet.create({
  group: { alignSelf: 'center' },
  divider: { width: 1, marginVertical: 10, backgroundColor: Colors.light.primaryMid },
})
