/*
 * Draws the basic-data page of one project: badges, notices, facts, herd or tree figures, private
 * notes and the last changes. `InfoTab` takes the project's summary once and uses it for both the
 * counted quantity and the herd card, so the two rest on the same figures. What appears depends on
 * the field config of the project's type, on whether the project has ended and on which callbacks
 * were passed in. The activity log reads its own data, apart from the rest of the page.
 */
import type { ReactNode } from 'react'
import {
  type FarmProject,
  GONE_LABEL,
  hasEnded,
  HERD_GROUPS,
  HERDS,
  IRRIGATION_TYPE_LABELS,
  isHerd,
  PROJECT_STATUS_BADGES,
  PROJECT_STATUS_EXTENDED_LABELS,
  projectKind,
  type ProjectSummary,
  projectTypeLabel,
  readHerd,
  useFarmRights,
  useCurrentQuantity,
  useProjectSummary,
} from '@/features/farm-records'
import { MissingTotals } from '@/features/livestock'
import { apiGet } from '@/lib/api'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { useRecord, type Waiting } from '@/lib/records'
import { ACTION_LABELS } from '@/lib/audit-labels'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { DetailCard, DetailRow, DetailRows } from '@/ui/detail-row'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatFigure } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { WaitingBadge } from '@/ui/record-card'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { areaText } from '../size-texts'
import { canBeHarvested, dateText, harvestState, projectFacts } from './project-facts'
import { useHerdSync } from './use-project-actions'
import { getProjectFieldConfig } from '../project-fields'

type Of = { project: Waiting<FarmProject> }

/** Each action is given only to those who may take it. */
type InfoTabProps = Of & {
  currency?: string
  onEdit?: () => void
  onHarvest?: () => void
  onAddRecord?: () => void
}

/**
 * A button appears only if its callback was given, so the caller decides on permission and this
 * component merely obeys. The harvest button needs two things more: a harvestable type and a
 * project that passes `canBeHarvested`. The harvest notice itself stays without the button,
 * because it also tells the expected date or that the harvest is over.
 */
export function InfoTab({ project, currency, onEdit, onHarvest, onAddRecord }: InfoTabProps) {
  const { project_type, status, end_date, details, notes } = project
  const { isHarvestable, isTree } = getProjectFieldConfig(project_type)
  const harvest = harvestState(project)
  const summary = useProjectSummary(project)
  // When this is null or undefined, `projectFacts` falls back to the quantity derived from the
  // project itself.
  const counted = useCurrentQuantity(project, summary)
  // People with read-only rights don't get the private notes further down.
  const { isReadOnly } = useFarmRights()
  // Returns nothing to draw: changed herd figures reach this tab through a reload of the farm,
  // which brings a new `project`.
  useHerdSync(project)
  return (
    <TabPage>
      <Row wrap>
        <Badge size="sm" variant="primary" label={projectTypeLabel(project_type)} />
        <Badge
          size="sm"
          variant={PROJECT_STATUS_BADGES[status] ?? 'muted'}
          label={labelOf(PROJECT_STATUS_EXTENDED_LABELS, status)}
        />
        {project.waiting ? <WaitingBadge /> : null}
      </Row>
      {hasEnded(project) ? (
        <Notice
          tone="success"
          emblem={<Icon name="check-circle" size={24} color="success" />}
          lines={['مشروع منتهي', ...(end_date ? [`أُنهي في ${formatDate(end_date)}`] : [])]}
        />
      ) : null}
      {isHarvestable ? (
        <Notice {...harvest} emblem={<Text size={26}>🌾</Text>}>
          {onHarvest && canBeHarvested(project) ? (
            <Button
              label="🌾 تسجيل الحصاد"
              icon={<Icon name="check" size={18} color="primaryForeground" />}
              onPress={onHarvest}
            />
          ) : null}
        </Notice>
      ) : null}
      {onAddRecord ? (
        <Button
          label="إضافة سجل تشغيلي"
          variant="outline"
          icon={<Icon name="plus" size={18} color="primary" />}
          style={{ borderStyle: 'dashed' }}
          onPress={onAddRecord}
        />
      ) : null}
      {isHerd(project) ? <MissingTotals farmId={project.farm_id} /> : null}
      <DetailCard
        title="البيانات الأساسية"
        rows={projectFacts(project, getCurrencySymbol(currency), counted)}
      />
      <HerdCard project={project} summary={summary} />
      {isTree ? <TreeBlocks project={project} /> : null}
      {details ? (
        <TitledCard title="تفاصيل المشروع">
          <Text>{withNumbersInOrder(details)}</Text>
        </TitledCard>
      ) : null}
      {notes && !isReadOnly ? (
        <Notice
          tone="warning"
          emblem={<Icon name="file-text" size={20} color="warning" />}
          lines={['ملاحظات خاصة', withNumbersInOrder(notes)]}
        />
      ) : null}
      <ProjectActivityLog project={project} />
      {onEdit ? (
        <Button
          label="تعديل بيانات المشروع"
          icon={<Icon name="edit-2" size={16} color="primaryForeground" />}
          onPress={onEdit}
        />
      ) : null}
    </TabPage>
  )
}

/**
 * Built on the return type of `harvestState`, so that its result can be spread straight into a
 * `Notice`. A tone added there therefore has to have its colours here too.
 */
type NoticeProps = ReturnType<typeof harvestState> & { emblem: ReactNode; children?: ReactNode }

/**
 * The tone picks two colours by name: `success` gives the border, `successLight` the background.
 * Just the first two lines are drawn, as title and text, so a third would not appear.
 */
const Notice = ({ tone, emblem, lines: [title, text], children }: NoticeProps) => (
  <Card
    elevation="none"
    style={{
      gap: 12,
      borderColor: Colors.light[tone],
      backgroundColor: Colors.light[`${tone}Light`],
    }}
  >
    <Row gap={12}>
      {emblem}
      <Column grow gap={0}>
        <Text weight="bold">{title}</Text>
        {text ? <Text>{text}</Text> : null}
      </Column>
    </Row>
    {children}
  </Card>
)

function HerdCard({ project, summary }: Of & { summary?: ProjectSummary }) {
  const herd = HERDS[project.project_type]
  const { counts, total, ungrouped, missing } = readHerd(project, summary)
  // The type's entry in `HERDS` names the key of `data` that holds its record; a type without such
  // a key has no record.
  const record = herd?.dataKey ? project.data?.[herd.dataKey] : undefined
  // Without a record, the card is worth showing only if some animals are in a group. A total of 40
  // with 40 ungrouped draws nothing, while 40 with 28 ungrouped draws the card.
  if (!herd?.title || (!record && total === ungrouped)) return null
  // Nothing vouches for the shape of the stored record, so `newborns` stays `unknown` until
  // `Array.isArray` has checked it below.
  const { newborns } = (record ?? {}) as { newborns?: unknown }
  // Groups with a count of zero get no tile, so a herd without any animals passes an empty list.
  const tiles = (figures: { icon: string; label: string; count: number }[]) =>
    figures
      .filter(({ count }) => count > 0)
      .map(({ icon, label, count }) => ({ label: `${icon} ${label}`, value: formatFigure(count) }))
  // `||` turns zero into null in both rows: no missing animals, or an empty list of newborns,
  // passes no figure instead of a 0.
  return (
    <TitledCard title={`${herd.icon} ${herd.title}`}>
      <FigureTiles figures={tiles([{ icon: herd.icon, label: 'الإجمالي', count: total }])} />
      <FigureTiles
        figures={tiles(HERD_GROUPS.map((group) => ({ ...herd[group], count: counts[group] })))}
      />
      <DetailRow label={GONE_LABEL} value={missing || null} />
      <DetailRow
        label="المواليد المسجّلة"
        value={Array.isArray(newborns) && (newborns.length || null)}
      />
    </TitledCard>
  )
}

function TreeBlocks({ project }: Of) {
  const blocks = project.tree_blocks ?? []
  if (blocks.length === 0) return null
  // An age of 0 still reads `0 سنة`, because the test is `!= null` and not truthiness. The blocks
  // are keyed by their position in the list, so the rows should hold no state of their own.
  return (
    <TitledCard title={`🌳 قطع الأشجار (${blocks.length})`}>
      {blocks.map(({ irrigation_type: irrigation, age_years: age, ...block }, index) => (
        <Column key={index} gap={2}>
          <Text weight="bold" color="primary">
            {block.block_name}
          </Text>
          <DetailRows
            rows={[
              { icon: 'tag', label: 'النوع', value: block.tree_species },
              { icon: 'hash', label: 'عدد الأشجار', value: formatFigure(block.tree_count) },
              { icon: 'maximize', label: 'المساحة', value: areaText(block.area, project) },
              { icon: 'calendar', label: 'تاريخ الزراعة', value: dateText(block.planting_date) },
              { icon: 'clock', label: 'العمر', value: age != null && `${age} سنة` },
              {
                icon: 'droplet',
                label: 'نظام الري',
                value: irrigation && labelOf(IRRIGATION_TYPE_LABELS, irrigation),
              },
              { icon: 'git-branch', label: 'الأصل', value: block.root_stock },
            ]}
          />
        </Column>
      ))}
    </TitledCard>
  )
}

type Activity = { id: string; action: string; user_name: string | null; created_at: string }

/** The last changes. They are an extra, so nothing is shown if they can't be loaded. */
function ProjectActivityLog({ project: { id, farm_id } }: Of) {
  // Just `data` is taken, so a failed read looks the same here as one still under way. The
  // project's id in the key keeps the logs of different projects apart.
  const { data } = useRecord({
    key: ['project-activity', id],
    read: () => apiGet<{ activities?: Activity[] }>(`${projectKind(farm_id).path}/${id}/activity`),
  })
  // Covers four cases at once: still loading, failed, a reply without `activities`, and an empty
  // list.
  if (!data?.activities?.length) return null
  // Takes the first five entries as they came, without sorting, so it relies on the server sending
  // the newest first. An entry without a user name shows its action alone, as `filter(Boolean)`
  // drops the null before the dash is put in.
  return (
    <TitledCard title="سجل التعديلات" icon="clock">
      {data.activities.slice(0, 5).map((entry) => (
        <Column key={entry.id} gap={0}>
          <Text weight="semibold">
            {[labelOf(ACTION_LABELS, entry.action), entry.user_name].filter(Boolean).join(' — ')}
          </Text>
          <Text size={12} color="mutedForeground">
            {formatDate(entry.created_at)}
          </Text>
        </Column>
      ))}
    </TitledCard>
  )
}
