/*
 * Lists the phases in which a farm is established, beneath a header with its specification and
 * overall progress. All data comes from the detail passed in. In each card the phase's status
 * picks a label and a colour, and the colour marks number, badge and progress alike. The notes go
 * through a parser first, whose result decides between labelled rows and plain text.
 */
import { StyleSheet, View } from 'react-native'
import { type FarmPhase, INFRA_SECTIONS, percentOf } from '@/features/establishment'
import { TASK_STATUS_LABELS } from '@/features/work'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { Badge } from '@/ui/badge'
import { Colors, HUES, tintOf } from '@/ui/colors'
import { DetailRows } from '@/ui/detail-row'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { PhotoStrip } from '@/ui/photos/photo-strip'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { CardTitle, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { statusOf, type StatusTable } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { Progress } from '../../parts/progress'
import { SpecificationCard } from './farm-facts'
import type { InvestorFarmDetail } from '../investor-farm'
import { parseStructuredNotes } from './phase-notes'

const PHASE_STATUS_STYLES: StatusTable = {
  completed: { label: TASK_STATUS_LABELS.completed, color: HUES.green },
  in_progress: { label: TASK_STATUS_LABELS.in_progress, color: HUES.azure },
  pending: { label: TASK_STATUS_LABELS.pending, color: HUES.amber },
  cancelled: { label: 'ملغاة', color: HUES.red },
}

/**
 * The last entry follows the spread, so its label wins should a section ever have the same key. A
 * type that isn't listed gives undefined, which the card has to cope with.
 */
const PHASE_TYPE_LABELS: Record<string, string> = {
  ...Object.fromEntries(INFRA_SECTIONS.map(({ key, label }) => [key, label])),
  pumps_filters: 'المضخات والفلاتر',
}

export function PhasesTab({ detail }: { detail: InvestorFarmDetail }) {
  // The phases aren't sorted here: a card's number is its place in the list as it arrives,
  // starting at 1.
  const { farm, establishment_phases: phases, phases_summary: summary } = detail
  return (
    <RecordList
      list={{ rows: phases }}
      header={
        <Column gap={12} style={styles.header}>
          {farm ? <SpecificationCard farm={farm} /> : null}
          {summary && summary.total > 0 ? <SummaryCard {...summary} /> : null}
        </Column>
      }
      empty={{
        icon: 'activity',
        title: 'لا توجد مراحل تأسيس',
        description: 'لم يتم إضافة مراحل تأسيس لهذه المزرعة بعد.',
      }}
      card={(phase, index) => <PhaseCard phase={phase} position={index + 1} />}
    />
  )
}

/**
 * Whatever isn't completed falls into the second figure: 6 phases with 2 completed leave 4.
 * `avg_pct` is used unchanged as text and as the length of a bar that ends at 100, so it has to be
 * a percentage already, not a fraction.
 */
const SummaryCard = ({
  total,
  completed,
  avg_pct,
}: NonNullable<InvestorFarmDetail['phases_summary']>) => (
  <TitledCard title="ملخص مراحل التأسيس">
    <FigureTiles
      narrow
      figures={[
        { label: 'مكتملة', value: completed, color: HUES.green },
        { label: 'جارية/معلقة', value: total - completed, color: HUES.azure },
        { label: 'الإنجاز الكلي', value: `${avg_pct}%`, color: 'primary' },
      ]}
    />
    <ProgressBar value={avg_pct} max={100} color={Colors.light.primary} />
  </TitledCard>
)

function PhaseCard({ phase, position }: { phase: FarmPhase; position: number }) {
  // A status that brings no colour gets slate, because the tint, the border and the badge all need
  // one.
  const { label, color = HUES.slate } = statusOf(PHASE_STATUS_STYLES, phase.status)
  const typeLabel = PHASE_TYPE_LABELS[phase.phase_type]
  // An empty title falls back to the type's label just as a missing one does. The label is then
  // the title, so the note beneath it is dropped to avoid showing the same words twice.
  const title = phase.title || typeLabel || ''
  const percent = percentOf(phase)
  // Null means free text, and only then are the notes printed as they stand. An empty list means
  // structured notes without a filled value; the card then shows neither rows nor text, which
  // keeps the stored form out of sight.
  const facts = parseStructuredNotes(phase)
  // The key ties the photo strip to its phase: if this card is reused for another phase, React
  // builds a new strip instead of keeping the old one's state.
  return (
    <RecordCard label={title}>
      <Row gap={10}>
        <View style={[styles.position, { borderColor: color, backgroundColor: tintOf(color) }]}>
          <Text weight="bold" color={color}>
            {position}
          </Text>
        </View>
        <Column grow>
          <CardTitle title={title} note={typeLabel === title ? null : typeLabel} />
        </Column>
        <Badge size="sm" label={label} color={color} />
      </Row>
      <Progress
        label={`${percent}%`}
        value={phase.completed_at && `أُنجزت: ${formatDate(phase.completed_at)}`}
        percent={percent}
        color={color}
      />
      {facts?.length ? (
        <View style={styles.facts}>
          <DetailRows rows={facts} />
        </View>
      ) : null}
      {!facts && phase.notes ? (
        <Text color="mutedForeground">{withNumbersInOrder(phase.notes)}</Text>
      ) : null}
      <PhotoStrip key={phase.id} images={phase.images} shown={4} size={68} />
    </RecordCard>
  )
}

/**
 * The radius of 17 is half of the side of 34, which makes the number's box a circle; change them
 * together.
 */
const styles = StyleSheet.create({
  header: { marginBottom: 12 },
  position: {
    width: 34,
    height: 34,
    borderRadius: 17,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  facts: {
    paddingHorizontal: 12,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.muted,
  },
})
