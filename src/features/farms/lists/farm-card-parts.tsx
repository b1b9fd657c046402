/*
 * Supplies the shared pieces of a farm card: a frame with a badge row, a body and a footer, plus
 * rows for facts, dates and a status. A card hands its badges, actions and children to the frame,
 * which sets the children above a footer built from the same farm. The frame decides from
 * `farm.waiting` whether the body can be pressed and the actions appear, so a card need not check
 * this itself. Facts and dates without a value are dropped here, so callers may pass conditional
 * values as they come.
 */
import type { ReactNode } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { amountOf } from '@/lib/amount'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import type { ListedFarm } from '../records/farm'
import { FARM_LIST_STATUS_BADGES, FARM_LIST_STATUS_LABELS } from './farm-list-status'

type FarmCardFrameProps = {
  farm: ListedFarm
  badges: ReactNode
  /** What can be done with the farm without opening it. */
  actions: ReactNode
  onPress: () => void
  children: ReactNode
}

/** The common shape of both cards. A farm that the server does not know yet can only be looked at. */
export function FarmCardFrame({ farm, badges, actions, onPress, children }: FarmCardFrameProps) {
  // Only 'creation' locks the card. With another waiting value the sync badge shows, but the
  // actions and the press stay.
  const isNew = farm.waiting === 'creation'
  // Built once, because the two branches below differ only in what wraps it: a plain View or a
  // Pressable.
  const content = (
    <>
      {children}
      <FarmCardFooter farm={farm} />
    </>
  )
  // The header stays outside the Pressable, so that pressing an action does not also open the
  // farm.
  return (
    <Card padding={0}>
      <View style={styles.header}>
        <View style={styles.badges}>
          {badges}
          {farm.waiting ? (
            <Badge size="sm" label="بانتظار المزامنة" variant="info" style={styles.badge} />
          ) : null}
        </View>
        {isNew ? null : actions}
      </View>
      {isNew ? (
        <View style={styles.body}>{content}</View>
      ) : (
        <Pressable
          accessibilityRole="button"
          onPress={onPress}
          style={({ pressed }) => [styles.body, pressed && styles.pressed]}
        >
          {content}
        </Pressable>
      )}
    </Card>
  )
}

/**
 * The two lookups fall back separately: a status without a label shows its raw value, and one
 * without a variant turns muted but keeps its label.
 */
export function FarmStatusBadge({ status, size }: { status: string; size?: 'sm' | 'md' }) {
  return (
    <Badge
      size={size}
      label={FARM_LIST_STATUS_LABELS[status] ?? status}
      variant={FARM_LIST_STATUS_BADGES[status] ?? 'muted'}
      style={styles.badge}
    />
  )
}

/**
 * `text` admits empty values so that callers can write `condition && text`. The icon is also the
 * React key, so it may appear only once in a list.
 */
export type Detail = { icon: IconName; text: string | null | undefined | false }

/**
 * Gives false for an area that counts as 0, which FarmDetails then leaves out. Otherwise the area
 * is printed as received: 12.5 becomes "12.5 دونم".
 */
export const areaDetail = (area: ListedFarm['area_total']) => amountOf(area) !== 0 && `${area} دونم`

/** Short facts with their icons; one without a text is left out. */
export function FarmDetails({ details }: { details: Detail[] }) {
  // An empty string is dropped too, such as a place joined from no parts.
  const known = details.filter(({ text }) => text)
  // An empty row would still take one of the body's gaps of 10, so nothing at all is rendered.
  if (known.length === 0) return null
  return (
    <View style={styles.details}>
      {known.map(({ icon, text }) => (
        <View key={icon} style={styles.detail}>
          <Icon name={icon} size={14} color="mutedForeground" />
          <Text size={13} color="mutedForeground" style={styles.detailText}>
            {text}
          </Text>
        </View>
      ))}
    </View>
  )
}

/** Dates with their names, side by side; one that is not set is left out. */
export function FarmDates({ dates }: { dates: [label: string, date: string | null][] }) {
  // Each date counts for itself: if the first is null and the second is set, the second shows
  // alone. Labels are the React keys and must differ within a row.
  const known = dates.filter(([, date]) => date)
  if (known.length === 0) return null
  return (
    <View style={styles.details}>
      {known.map(([label, date]) => (
        <Text key={label} size={12} color="mutedForeground">
          {`${label}: ${formatDate(date)}`}
        </Text>
      ))}
    </View>
  )
}

/**
 * A count of 0 projects shows as 0, since `??` puts the dash only for null or undefined. The
 * cultivated area is left out when it counts as 0. The chevron follows the same condition as the
 * frame's Pressable, so it shows only on a card that opens.
 */
function FarmCardFooter({ farm }: { farm: ListedFarm }) {
  return (
    <View style={styles.footer}>
      <Figure value={farm.project_count ?? '—'} label="مشروع" />
      {amountOf(farm.area_cultivated) !== 0 ? (
        <Figure value={farm.area_cultivated!} label="دونم مزروع" />
      ) : null}
      <View style={styles.rest} />
      {farm.waiting === 'creation' ? null : (
        <Icon name="chevron-left" size={18} color="mutedForeground" />
      )}
    </View>
  )
}

/**
 * `accessible` joins the two texts into one element, which a screen reader reads in one go, as "2
 * مشروع".
 */
function Figure({ value, label }: { value: string | number; label: string }) {
  return (
    <View accessible accessibilityLabel={`${value} ${label}`} style={styles.figure}>
      <Text weight="bold" size={16} color="primary">
        {value}
      </Text>
      <Text size={11} color="mutedForeground">
        {label}
      </Text>
    </View>
  )
}

/**
 * `minHeight` keeps the header at 44 or more when there are no actions. `detailText` may shrink,
 * so that a long fact wraps within its row.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 44,
    paddingHorizontal: 16,
    paddingTop: 4,
  },
  badges: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  badge: { alignSelf: 'center' },
  body: { gap: 10, paddingHorizontal: 16, paddingBottom: 14 },
  pressed: { opacity: 0.6 },
  details: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 4 },
  detail: { flexDirection: 'row', alignItems: 'center', gap: 5, maxWidth: '100%' },
  detailText: { flexShrink: 1 },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 20,
    paddingTop: 10,
    borderTopWidth: 1,
    borderColor: Colors.light.border,
  },
  figure: { alignItems: 'center' },
  rest: { flex: 1 },
})
