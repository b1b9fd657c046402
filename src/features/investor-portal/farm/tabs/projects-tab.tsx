/*
 * Shows an investor's projects on one farm as a list of cards. The tab asks for the farm's record
 * summaries once and hands each card the one that belongs to its project. The card combines
 * project and summary into a quantity, then picks its parts by project type: age badges for trees,
 * head counts for livestock. Until the summaries arrive, cards are drawn from the project's own
 * fields. The strip of money at the foot leaves out amounts that visibleProjectMoney returns as
 * null.
 */
import { StyleSheet, View } from 'react-native'
import {
  getProjectEmoji,
  GONE_LABEL,
  LIVESTOCK_TYPE_SET,
  type ProjectSummary,
  projectTypeLabel,
  readHerd,
  summaryOf,
  useCurrentQuantity,
  useProjectSummaries,
} from '@/features/farm-records'
import { type Amount, amountOf } from '@/lib/amount'
import { Badge } from '@/ui/badge'
import { Colors, HUES, tintOf } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatFigure, formatMoney } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { CardTitle, Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { ageText } from '../../age-text'
import { Notice } from '../../parts/notice'
import { capitalOf } from '../../shown-sums'
import { type InvestorProject, STATUS_BADGES } from '../investor-farm'
import { profitColor, visibleProjectMoney } from '../money'

/** The kinds of tree with badges for their age and stage of production. */
const TREE_PROJECT_TYPES = [
  'fruit_trees',
  'almond',
  'palm',
  'dates',
  'citrus',
  'olive',
  'olives',
  'pomegranate',
  'grapes',
]

/**
 * The keys are the fields read from `livestock_summary`, and their order here is the order of the
 * badges on the card.
 */
const HERD_CHIPS = { rams: 'كباش', ewes: 'نعاج', lambs: 'خراف', newborns_count: 'مواليد' }

type ProjectsTabProps = {
  farmId: string
  projects: InvestorProject[]
  symbol: string
  onOpen: (projectId: string) => void
}

export function ProjectsTab({ farmId, projects, symbol, onOpen }: ProjectsTabProps) {
  // Undefined until the query has data, so a card's `summary` is optional. One query for the whole
  // farm serves the entire list.
  const summaries = useProjectSummaries(farmId).data
  return (
    <RecordList
      list={{ rows: projects }}
      empty={{
        icon: 'layers',
        title: 'لا توجد مشاريع',
        description: 'لم تُضَف مشاريع لهذه المزرعة.',
      }}
      card={(project) => (
        <ProjectCard
          project={project}
          farmId={farmId}
          symbol={symbol}
          summary={summaryOf(project, summaries)}
          onPress={() => onOpen(project.id)}
        />
      )}
    />
  )
}

type ProjectProps = { project: InvestorProject; symbol: string }

type ProjectCardProps = ProjectProps & {
  farmId: string
  summary?: ProjectSummary
  onPress: () => void
}

function ProjectCard({ project, farmId, summary, symbol, onPress }: ProjectCardProps) {
  // `farm_id` comes after the spread, so the tab's farm wins over one that the project may carry.
  // With no summary yet, a headcount of 40 is shown as 40; a headcount of 0 or none falls through
  // to `present`, and so does any headcount once the summary is there.
  const present = useCurrentQuantity({ ...project, farm_id: farmId }, summary)
  // Until the records' totals are loaded, a herd's size is the server's `headcount`.
  const quantity = (!summary && project.headcount) || present
  const { project_type: type, area, status } = project
  const isGrove = TREE_PROJECT_TYPES.includes(type)
  const isHerd = LIVESTOCK_TYPE_SET.has(type)
  // The type decides the tint of the emoji's bubble, and trees are tested before livestock. A type
  // in neither list gets the primary colour.
  const hue = isGrove ? HUES.green : isHerd ? HUES.violet : Colors.light.primary
  // An age of 0 months still gives a text, «0 شهر», so a new project shows its age. Without a
  // text, both the age fact and the tree badges are left out.
  const age = ageText(project.age_months, 'short')
  const capital = capitalOf(project)
  return (
    <RecordCard
      label={project.name}
      onPress={onPress}
      style={status === 'completed' && styles.completed}
    >
      <Row gap={10}>
        <View style={[styles.bubble, { backgroundColor: tintOf(hue) }]}>
          <Text size={22} aria-hidden>
            {getProjectEmoji(type)}
          </Text>
        </View>
        <Column grow>
          <CardTitle title={project.name} note={projectTypeLabel(type)} />
        </Column>
        <StatusBadge of={STATUS_BADGES} status={status} style={styles.status} />
        <Icon name="chevron-left" size={18} color="mutedForeground" />
      </Row>
      <Facts
        facts={[
          { icon: 'maximize-2', text: amountOf(area) !== 0 && `المساحة: ${area} دونم` },
          { icon: 'layers', text: amountOf(quantity) !== 0 && `الكمية: ${quantity}` },
          { icon: 'clock', text: age && `عمره: ${age}` },
        ]}
      />
      {capital > 0 ? (
        <Notice
          icon="dollar-sign"
          color={HUES.azure}
          text={`رأس المال التأسيسي: ${formatMoney(capital, symbol)}`}
        />
      ) : null}
      {isGrove && age ? <TreeFacts project={project} age={age} /> : null}
      {isHerd ? <HerdFacts project={project} summary={summary} total={quantity} /> : null}
      <MoneyStrip project={project} symbol={symbol} />
    </RecordCard>
  )
}

/**
 * `in_production` has three states. True and false are compared strictly so that a missing value
 * shows neither badge, rather than claiming that the trees don't produce yet.
 */
function TreeFacts({ project, age }: { project: InvestorProject; age: string }) {
  // The threshold appears only in the badge for trees that are not in production. A stored 0 is
  // kept, because `??` replaces only null and undefined.
  const years = project.production_threshold_years ?? 4
  return (
    <Row wrap gap={6}>
      <Badge size="sm" color={HUES.amber} label={`عمر الأشجار: ${age}`} />
      {project.in_production === true ? (
        <Badge size="sm" color={HUES.green} icon="check" label="مرحلة الإنتاج: نعم" />
      ) : null}
      {project.in_production === false ? (
        <Badge
          size="sm"
          color={HUES.red}
          icon="clock"
          label={`مرحلة الإنتاج: لا (${years} سنوات)`}
        />
      ) : null}
    </Row>
  )
}

type HerdFactsProps = { project: InvestorProject; summary?: ProjectSummary; total?: Amount }

/**
 * `total` is the quantity that the card has already chosen, so the heads here agree with the
 * quantity in the card's facts.
 */
function HerdFacts({ project, summary, total }: HerdFactsProps) {
  const { project_type, data } = project
  const { missing } = readHerd(project, summary)
  // `Object(undefined)` and `Object(null)` are empty objects, so a project without a livestock
  // summary yields no groups instead of throwing.
  const herd: Record<string, unknown> = Object(data?.livestock_summary)
  // Keeps only the positive counts: `{ rams: 3, ewes: 20, lambs: 0 }` gives two badges. The line
  // about missing animals at the end also needs at least one group, so it doesn't stand without
  // the counts it belongs to.
  const groups = Object.entries(HERD_CHIPS).filter(([key]) => amountOf(herd[key]) > 0)
  return (
    <>
      {amountOf(total) > 0 ? (
        <Text size={13} weight="semibold" color={HUES.violet}>
          {`${getProjectEmoji(project_type)} إجمالي الرؤوس: ${formatFigure(total)}`}
        </Text>
      ) : null}
      {groups.length > 0 ? (
        <Row wrap gap={6}>
          {groups.map(([key, word]) => (
            <Badge key={key} size="sm" color={HUES.violet} label={`${word} ${herd[key]}`} />
          ))}
        </Row>
      ) : null}
      <Facts facts={[{ text: groups.length > 0 && missing > 0 && `${GONE_LABEL}: ${missing}` }]} />
    </>
  )
}

function MoneyStrip({ project, symbol }: ProjectProps) {
  const { costs, revenue, profit } = visibleProjectMoney(project)
  // Null means hidden and leaves `false` in the list, while a known 0 still gets its tile. That is
  // why the tests are `!== null` and not plain truthiness.
  const figures = [
    costs !== null && { label: 'التكاليف', value: formatMoney(costs, symbol), color: HUES.red },
    revenue !== null && {
      label: 'الإيرادات',
      value: formatMoney(revenue, symbol),
      color: HUES.green,
    },
    profit !== null && {
      label: 'الأرباح',
      value: formatMoney(profit, symbol),
      color: profitColor(profit),
    },
  ]
  // Records or a non-zero amount make the strip worth showing; a project with no records and three
  // zeros gets none. The value may be a number or null, so it is used only as a condition and not
  // rendered.
  const hasMoney = project.production_summary?.records_count || costs || revenue || profit
  // The second test covers a project that has records but hides all three amounts: `figures` is
  // then three times `false`, and an empty strip would remain.
  return hasMoney && figures.some(Boolean) ? <FigureTiles figures={figures} /> : null
}

const styles = StyleSheet.create({
  completed: { borderColor: HUES.green },
  status: { alignSelf: 'center' },
  bubble: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
  },
})
