/*
 * Lists the farms of both flows in one scrolling list, from which a farm's sections or its edit
 * sheet can be opened. One debounced search text feeds two useFarms queries. `linesOf` flattens
 * each group into heading, farm and end lines, and `card` draws them, looking up the group's state
 * again for headings and ends. The farm being edited is held here, so one sheet serves all cards.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { type Farm, FARM_STATUS_LABELS, placeOf, useFarms } from '@/features/farm-records'
import { EditFarmSheet } from '@/features/farms'
import { labelOf } from '@/lib/labels'
import { isOnServer, type Waiting } from '@/lib/records'
import type { FarmType } from '@/lib/sections'
import { useDebounced } from '@/lib/async/use-debounced'
import { useMayManage } from '@/lib/use-may-manage'
import { ActionButton } from '@/ui/action-button'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { colorOf, HUES } from '@/ui/colors'
import { FailureLine } from '@/ui/states/failure-line'
import { Heading } from '@/ui/heading'
import { Column, Row } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { CardTitle, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { FLOW_TYPES, FLOWS } from './pages'

/**
 * A status without an entry here gets a grey badge in FarmPickerCard.
 */
const STATUS_COLORS: Record<string, string> = {
  active: HUES.green,
  under_management: HUES.amber,
  suspended: HUES.red,
  completed: HUES.azure,
}

/**
 * Heading and end lines carry only their flow; what they show is read from the group when they are
 * drawn. The flow is also part of each id, which keeps the lines of the two groups apart.
 */
type Line = { id: string; flow: FarmType } & (
  { shape: 'heading' | 'end' } | { shape: 'farm'; farm: Waiting<Farm> }
)

/** All farms, grouped by kind, each with a button that opens its own sections. */
export function FarmPicker() {
  const [search, setSearch] = useState('')
  const [edited, setEdited] = useState<Farm | null>(null)
  // Trimmed before the delay, so a space typed at the end doesn't lead to another search.
  const wanted = useDebounced(search.trim())
  // The hooks are called one by one rather than in a loop over the flows, which keeps their number
  // and order fixed. The keys must be the FarmType values, since `groups[flow]` looks them up.
  const groups = {
    establish: useFarms({ search: wanted, flow_type: 'establish' }),
    manage: useFarms({ search: wanted, flow_type: 'manage' }),
  }
  // Until both groups have loaded, the list gets no rows at all, so the second group never shows
  // up before the first.
  const loading = groups.establish.loading || groups.manage.loading

  const linesOf = (flow: FarmType): Line[] => {
    const { rows, hasMore, error } = groups[flow]
    // Two farms with more to load give four lines: heading, farm, farm, end. Without more and
    // without an error the end line is left out, but an empty group has one to say that it is
    // empty.
    return [
      { id: `${flow} heading`, flow, shape: 'heading' },
      ...rows.map((farm) => ({ id: `${flow} ${farm.id}`, flow, shape: 'farm' as const, farm })),
      ...(hasMore || error || rows.length === 0
        ? [{ id: `${flow} end`, flow, shape: 'end' as const }]
        : []),
    ]
  }

  const card = (line: Line) => {
    const { flow } = line
    if (line.shape === 'farm')
      return <FarmPickerCard farm={line.farm} flow={flow} onEdit={() => setEdited(line.farm)} />
    const { rows, hasMore, isOutdated, error, refresh, loadMore, loadingMore } = groups[flow]
    const { farms, word, farmColor } = FLOWS[flow]
    if (line.shape === 'heading') {
      // The number in the heading counts the loaded rows, so it is shown only when they are the
      // complete and current group. With more pages, an error or outdated rows it would pass for a
      // total that it isn't.
      const isWhole = !hasMore && !error && !isOutdated
      return <Heading title={isWhole ? `${farms} (${rows.length})` : farms} color={farmColor} />
    }
    // The error comes before `hasMore`: after a failure the end line offers a retry in place of
    // the button for more.
    if (error) return <FailureLine text={error} onRetry={refresh} />
    if (hasMore)
      return (
        <Button
          variant="ghost"
          label={`المزيد من ${farms}`}
          loading={loadingMore}
          onPress={loadMore}
        />
      )
    // Reached only for an empty group, because linesOf adds an end line just for an error, for
    // more rows or for no rows.
    return <Text color="mutedForeground">{`لا توجد مزارع ${word}`}</Text>
  }

  // Handing over the `loadMore` of `manage` relies on FLOW_TYPES putting that flow last. The first
  // group grows only through the button in its end line.
  return (
    <>
      <ListToolbar search={search} onSearch={setSearch} placeholder="بحث عن مزرعة..." />
      <RecordList
        filterKey={wanted}
        // Scrolling loads only the last group: more of the first would push it away.
        list={{
          rows: loading ? [] : FLOW_TYPES.flatMap(linesOf),
          loading,
          loadMore: groups.manage.loadMore,
        }}
        empty={null}
        shapeOf={({ shape }) => shape}
        card={card}
      />
      {edited ? (
        <EditFarmSheet
          visible
          farm={edited}
          flowType={edited.flow_type}
          onClose={() => setEdited(null)}
        />
      ) : null}
    </>
  )
}

type FarmPickerCardProps = { farm: Waiting<Farm>; flow: FarmType; onEdit: () => void }

function FarmPickerCard({ farm, flow, onEdit }: FarmPickerCardProps) {
  const { id, name, status, waiting } = farm
  const canManage = useMayManage()
  // The flow passed on is that of the group in which the farm is listed. Together with the id and
  // the page it tells the sections screen whose sections to open.
  const openSections = () =>
    router.push({
      pathname: '/(app)/sections',
      params: { page: 'farm_overview', farm_id: id, farm_name: name, farm_flow_type: flow },
    })
  // A farm that isn't on the server yet shows no buttons. Once it is there, editing also needs the
  // right to manage, while the button for its sections doesn't depend on that here.
  return (
    <RecordCard label={name} waiting={waiting}>
      <Row>
        <View style={[styles.dot, { backgroundColor: colorOf(FLOWS[flow].farmColor) }]} />
        <Column grow>
          <CardTitle title={name} note={placeOf(farm)} />
        </Column>
        {status ? (
          <Badge
            size="sm"
            label={labelOf(FARM_STATUS_LABELS, status)}
            color={STATUS_COLORS[status] ?? HUES.grey}
          />
        ) : null}
      </Row>
      {isOnServer(farm) ? (
        <Row>
          {canManage ? <ActionButton icon="edit-2" label="تعديل المزرعة" onPress={onEdit} /> : null}
          <ActionButton icon="layers" label="أقسام المزرعة" onPress={openSections} />
        </Row>
      ) : null}
    </RecordCard>
  )
}

const styles = StyleSheet.create({ dot: { width: 10, height: 10, borderRadius: 5 } })
