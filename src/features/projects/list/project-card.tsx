/*
 * Shows one project of the list as a card that can be pressed. `ProjectCard` works out look,
 * status and progress, and leaves age, size and money to small components that render nothing when
 * they have nothing to tell. The figures combine the stored project with the optional `summary` of
 * its daily records. An ended project is marked as such throughout, whatever its status text says.
 */
import { StyleSheet, View } from 'react-native'
import {
  type FarmProject,
  hasEnded,
  PROJECT_STATUS_BADGES,
  PROJECT_STATUS_EXTENDED_LABELS,
  PROJECT_TYPE_ICONS,
  projectSums,
  type ProjectSummary,
  projectTypeLabel,
  useCurrentQuantity,
  useShownMoney,
} from '@/features/farm-records'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { formatNumber, signFirst } from '@/ui/format'
import { Icon, type IconName } from '@/ui/icon'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { lookOfType } from './project-groups'
import { projectProgress, treeAge } from './project-progress'
import { areaText, quantityUnit } from '../size-texts'
import { computeAgeFromDate } from '../project-duration'

type ProjectCardProps = {
  /**
   * `waiting` adds a badge to the card; the rest is shown as usual.
   */
  project: Waiting<FarmProject>
  /** What its daily records add up to. */
  summary?: ProjectSummary
  onPress: () => void
  currencySymbol?: string
}

export function ProjectCard({ project, summary, onPress, currencySymbol = '$' }: ProjectCardProps) {
  const type = project.project_type
  // Gives the colours, and the icon only for a type that has none in `PROJECT_TYPE_ICONS`.
  const look = lookOfType(type)
  // Takes precedence over the status in the badge, in the border and in what a screen reader says.
  const ended = hasEnded(project)
  // Null for anything that is no tree, and for trees planted on the very day up to which the age
  // is counted.
  const trees = treeAge(project)
  // Null means that no progress can be told and hides the bar; 0 is a real value and shows an
  // empty bar.
  const progress = projectProgress(project)
  // A status without a label is shown as it is stored.
  const status = PROJECT_STATUS_EXTENDED_LABELS[project.status] ?? project.status

  return (
    <Card
      onPress={onPress}
      accessibilityLabel={`${project.name}، ${ended ? 'منتهي' : status}`}
      style={[styles.card, ended && styles.ended]}
    >
      <View style={styles.head}>
        <View style={[styles.icon, { backgroundColor: look.background }]}>
          <Text size={22}>{PROJECT_TYPE_ICONS[type] ?? look.icon}</Text>
        </View>
        <View style={styles.names}>
          <Text weight="bold" size={15}>
            {project.name}
          </Text>
          <Text size={12} color={look.color}>
            {projectTypeLabel(type)}
          </Text>
          {trees ? <Text size={12}>{`🌳 عمر الأشجار: ${trees}`}</Text> : null}
        </View>
        <Badge
          size="sm"
          label={ended ? 'منتهي' : status}
          variant={ended ? 'muted' : (PROJECT_STATUS_BADGES[project.status] ?? 'muted')}
        />
        <Icon name="chevron-left" size={18} color="mutedForeground" />
      </View>
      {project.waiting ? <WaitingBadge /> : null}
      <Age project={project} />
      <Size project={project} summary={summary} />
      <Money project={project} summary={summary} symbol={currencySymbol} />
      {progress === null ? null : (
        <View style={styles.progress}>
          <Text size={12} color="mutedForeground">{`تقدم المشروع ${progress}%`}</Text>
          <ProgressBar
            value={progress}
            max={100}
            color={progress === 100 ? Colors.light.success : Colors.light.primary}
          />
        </View>
      )}
      {project.details ? (
        <Text size={13} color="mutedForeground" numberOfLines={2}>
          {withNumbersInOrder(project.details)}
        </Text>
      ) : null}
    </Card>
  )
}

function Age({ project }: { project: FarmProject }) {
  // Counted from the start date, with the end date as its other end; this is the project's age,
  // not that of its trees.
  const age = computeAgeFromDate(project.start_date, project.end_date)
  if (!age) return null
  const ended = hasEnded(project)
  const harvested = project.status === 'harvested'
  // The order matters: a harvested project that has ended reads «استمر», and only one still
  // running reads «محصود».
  const text = ended ? `استمر ${age}` : harvested ? `محصود — قائم منذ ${age}` : `قائم منذ ${age}`
  return <Fact icon="clock" text={text} color={ended ? 'success' : 'mutedForeground'} />
}

type RecordedProps = { project: FarmProject; summary?: ProjectSummary }

function Size({ project, summary }: RecordedProps) {
  // A hook, so it must stay above the early return.
  const quantity = useCurrentQuantity(project, summary)
  const area = areaText(project.area, project)
  // The loose comparison covers null and undefined but not 0, so a herd that has become empty
  // still shows its 0.
  if (!area && quantity == null) return null
  return (
    <View style={styles.facts}>
      {area ? <Fact icon="maximize" text={area} /> : null}
      {quantity == null ? null : (
        <Fact icon="hash" text={`${quantity} ${quantityUnit(project)}`.trim()} />
      )}
    </View>
  )
}

/**
 * Shows revenue, costs and their difference, as far as the user may see them according to
 * `useShownMoney`.
 */
function Money({ project, summary, symbol }: RecordedProps & { symbol: string }) {
  const { showsCosts, showsRevenue, showsProfit } = useShownMoney(project)
  const sums = projectSums(project.data, summary)
  // A hidden amount counts as 0 and so drops out of the checks below. If only costs exist and they
  // are hidden, the whole row disappears.
  const [costs, revenue] = [showsCosts ? sums.costs : 0, showsRevenue ? sums.revenue : 0]
  if (revenue <= 0 && costs <= 0) return null
  // Shown only if both amounts are visible, since with one of them set to 0 it would be no profit.
  // Revenue 500 and costs 300 give «+$200»; an exact balance counts as positive.
  const net = revenue - costs
  // Each amount is rounded by itself, after the subtraction. Revenue 100.6 and costs 50.4 are
  // written as 101 and 50, but the net of 50.2 as 50.
  const written = (amount: number) => `${symbol}${formatNumber(Math.round(amount))}`
  return (
    <View style={styles.facts}>
      {revenue > 0 ? <Fact icon="trending-up" text={written(revenue)} color="success" /> : null}
      {costs > 0 ? <Fact icon="trending-down" text={written(costs)} color="danger" /> : null}
      {showsCosts && showsRevenue && showsProfit ? (
        <Text weight="bold" size={13} color={net >= 0 ? 'success' : 'danger'}>
          {signFirst(`${net >= 0 ? '+' : '-'}${written(Math.abs(net))}`)}
        </Text>
      ) : null}
    </View>
  )
}

type FactProps = { icon: IconName; text: string; color?: 'mutedForeground' | 'success' | 'danger' }

/**
 * Icon and text take the same colour, muted unless the caller gives another.
 */
function Fact({ icon, text, color = 'mutedForeground' }: FactProps) {
  return (
    <View style={styles.fact}>
      <Icon name={icon} size={13} color={color} />
      <Text size={13} color={color}>
        {text}
      </Text>
    </View>
  )
}

/**
 * The icon's radius is half its side, which makes it a circle.
 */
const styles = StyleSheet.create({
  card: { gap: 8 },
  ended: { borderColor: Colors.light.success },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  icon: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
  names: { flex: 1, gap: 2 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16, rowGap: 4 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  progress: { gap: 4 },
})
