/*
 * Builds the two cards of a farm, one for the staff's register and one for a person's own list, on
 * a common RecordCard. Both pass a name, facts, dates and a footer made by the small components
 * below, and differ in which facts they show and in what makes their dates appear. Archiving goes
 * from a button through a question to the `archive` function that the screen supplied. The cards
 * keep no state, so what they show follows from the farm they are given.
 */
import { StyleSheet, View } from 'react-native'
import { PhaseProgress } from '@/features/establishment'
import {
  FARM_LIST_STATUS_LABELS,
  FARM_STATUS_BADGES,
  type ListedFarm,
  placeOf,
} from '@/features/farm-records'
import { amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { isOnServer } from '@/lib/records'
import { leftToRight } from '@/lib/text/left-to-right'
import { Badge } from '@/ui/badge'
import { Colors, HUES } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Row } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { Text } from '@/ui/text'

type CardProps = {
  farm: ListedFarm
  onPress: () => void
  /** Called after the person has confirmed. */
  archive: (id: string) => Promise<{ error: string | null }>
}

/**
 * Takes the whole farm because the question names it, while `archive` needs only the id. The
 * promise is handed to `reportFailure`, since `archive` tells of a failure in its `error` field.
 */
const askToArchive = ({ id, name }: ListedFarm, archive: CardProps['archive']) =>
  platformConfirm(
    'أرشفة المزرعة',
    `هل تريد أرشفة المزرعة "${name}"؟ تختفي عن الجميع، حتى عن العميل / المستثمر، وتخرج مبالغها من حسابات الشركة، وتُحذف نهائياً بعد 10 أيام.`,
    () => reportFailure(archive(id)),
  )

/** A farm in the staff's register. */
export function FarmCard({
  farm,
  onPress,
  archive,
  canManage,
}: CardProps & { canManage: boolean }) {
  // Anything but 'establish' is treated as managed, a missing type included.
  const isEstablishing = farm.flow_type === 'establish'
  // The edit button calls the same `onPress` as the card itself: editing starts by opening the
  // farm. Progress is asked for only when the farm is on the server. Dates of an establishing farm
  // need `establishment_date`, while a managed farm gets its row regardless, so that a contract's
  // end shows even without its beginning.
  return (
    <RecordCard
      waiting={farm.waiting}
      badges={<StatusBadge status={farm.status} size="sm" />}
      actions={
        canManage && (
          <>
            <IconButton icon="edit-2" size={18} label={`تعديل ${farm.name}`} onPress={onPress} />
            <IconButton
              icon="trash-2"
              size={18}
              color={HUES.brightRed}
              label={`أرشفة ${farm.name}`}
              onPress={() => askToArchive(farm, archive)}
            />
          </>
        )
      }
      onPress={onPress}
    >
      <Name name={farm.name} code={`رقم المزرعة: ${leftToRight(farm.farm_code)}`} />
      <Facts
        facts={[
          { icon: 'user', text: farm.owner_name },
          { icon: 'git-branch', text: farm.branch?.name },
          {
            icon: 'trending-up',
            text: farm.investor && `العميل / المستثمر: ${farm.investor.full_name}`,
          },
          { icon: 'tool', text: farm.engineer && `المهندس: ${farm.engineer.full_name}` },
          { icon: 'map-pin', text: placeOf(farm) },
          { icon: 'maximize', text: areaOf(farm) },
        ]}
      />
      {isEstablishing && isOnServer(farm) ? <PhaseProgress farmId={farm.id} /> : null}
      {!isEstablishing || farm.establishment_date ? <Dates farm={farm} /> : null}
      <Footer farm={farm} />
    </RecordCard>
  )
}

/** A farm in the person's own list, with fewer details. */
export function MyFarmCard({
  farm,
  onPress,
  archive,
}: Omit<CardProps, 'archive'> & Partial<Pick<CardProps, 'archive'>>) {
  const isEstablishing = farm.flow_type === 'establish'
  // This date decides whether the row of dates appears at all. A managed farm with only an end
  // date therefore shows none here, unlike in FarmCard.
  const start = isEstablishing ? farm.establishment_date : farm.management_start_date
  // Without `archive` there is no button, which is how a screen makes the list read-only. A
  // missing `farm_code` is passed on as it is, because adding the "#" first would leave a lone
  // sign under the name.
  return (
    <RecordCard
      waiting={farm.waiting}
      badges={
        <>
          <Badge
            label={isEstablishing ? 'تأسيس' : 'إدارة'}
            variant={isEstablishing ? 'accent' : 'muted'}
          />
          {farm.status ? <StatusBadge status={farm.status} /> : null}
        </>
      }
      actions={
        archive && (
          <IconButton
            icon="archive"
            size={18}
            label={`أرشفة ${farm.name}`}
            onPress={() => askToArchive(farm, archive)}
          />
        )
      }
      onPress={onPress}
    >
      <Name name={farm.name} code={farm.farm_code && leftToRight(`#${farm.farm_code}`)} />
      <Facts
        facts={[
          { icon: 'map-pin', text: farm.city },
          { icon: 'maximize-2', text: areaOf(farm) },
          { icon: 'user', text: farm.owner_name },
        ]}
      />
      {start ? <Dates farm={farm} /> : null}
      <Footer farm={farm} />
    </RecordCard>
  )
}

/**
 * Gives false rather than a text when the area counts as 0; otherwise prints the area as received,
 * not the parsed number. This and the helpers below are constants that the cards above use only
 * while rendering, when the module has already loaded.
 */
const areaOf = ({ area_total }: ListedFarm) => amountOf(area_total) !== 0 && `${area_total} دونم`

/**
 * A status without a colour of its own gets the muted badge.
 */
const StatusBadge = ({ status, size }: { status: string; size?: 'sm' }) => (
  <Badge
    size={size}
    label={labelOf(FARM_LIST_STATUS_LABELS, status)}
    variant={FARM_STATUS_BADGES[status] ?? 'muted'}
  />
)

/**
 * An empty `code` drops the second line altogether.
 */
const Name = ({ name, code }: { name: string; code: string }) => (
  <View>
    <Text weight="bold" size={17}>
      {name}
    </Text>
    {code ? (
      <Text size={12} color="mutedForeground">
        {code}
      </Text>
    ) : null}
  </View>
)

/**
 * The two kinds of farm share `management_start_date`, but in different places: for an
 * establishing farm it is the second date, the expected one, and for a managed farm it is the
 * first, the beginning.
 */
function Dates({ farm }: { farm: ListedFarm }) {
  // A null date passes through as the text, so `formatDate` is not called without a date.
  const dated = (label: string, date: string | null) => ({
    text: date && `${label}: ${formatDate(date)}`,
  })
  const dates =
    farm.flow_type === 'establish'
      ? [dated('البداية', farm.establishment_date), dated('المتوقع', farm.management_start_date)]
      : [
          dated('بداية الإدارة', farm.management_start_date),
          dated('نهاية العقد', farm.management_end_date),
        ]
  return <Facts size={12} facts={dates} />
}

/**
 * A count of 0 is shown as 0; the dash is only for null or undefined. The `!` relies on `amountOf`
 * giving 0 for a missing area. The chevron appears only for a farm on the server.
 */
const Footer = ({ farm }: { farm: ListedFarm }) => (
  <Row gap={20} style={styles.footer}>
    <Figure value={farm.project_count ?? '—'} label="مشروع" />
    {amountOf(farm.area_cultivated) !== 0 ? (
      <Figure value={farm.area_cultivated!} label="دونم مزروع" />
    ) : null}
    <View style={styles.rest} />
    {isOnServer(farm) ? <Icon name="chevron-left" size={18} color="mutedForeground" /> : null}
  </Row>
)

/**
 * Read out as one phrase, value before label, instead of as two separate texts.
 */
const Figure = ({ value, label }: { value: string | number; label: string }) => (
  <View accessible accessibilityLabel={`${value} ${label}`} style={styles.figure}>
    <Text weight="bold" size={16} color="primary">
      {value}
    </Text>
    <Text size={11} color="mutedForeground">
      {label}
    </Text>
  </View>
)

/**
 * `rest` takes up the free width and so pushes the chevron to the far end of the row.
 */
const styles = StyleSheet.create({
  footer: { paddingTop: 10, borderTopWidth: 1, borderColor: Colors.light.border },
  figure: { alignItems: 'center' },
  rest: { flex: 1 },
})
