/*
 * Draws one birth of the register as a card and leaves every change to the callbacks of its
 * parent. The title, status and badges are worked out from the record first; `countsOf` and
 * `factsOf` turn the rest into chips and facts. What can be done then depends on three things:
 * whether the user may edit, whether the server has the record, and whether living young remain.
 */
import { StyleSheet } from 'react-native'
import { grownGender, isAlive, remainingYoung } from '@/features/farm-records'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { isOnServer, type Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Column, Row } from '@/ui/layout'
import { EditAndDelete, Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { motherLabel } from '../animals/animal'
import { ActionBtn } from '../register/action-btn'
import { healthOf } from '../register/health'
import { type Info, InfoChips } from '../register/info-chips'
import { MonthlyWeightsPanel } from '../register/monthly-weights'
import { StatusActions, type StatusActionsProps } from '../register/status-actions'
import { birthKind, type RegisterProject } from '../registers'
import {
  BIRTH_GENDER_LABELS,
  BIRTH_HEALTH_META,
  BIRTH_TYPE_LABELS,
  type BirthRecord,
  birthStatuses,
  destinationOf,
} from './birth'

type BirthCardProps = StatusActionsProps & {
  project: RegisterProject
  birth: Waiting<BirthRecord>
  /** In the list, from 1; shown if the birth has no number. */
  position: number
  /**
   * Without it the buttons for editing, deleting, status changes and transfer are left out, while
   * the weights of a stored birth are still shown.
   */
  canEdit: boolean
  /**
   * Takes the mother's id, not the birth's. Her button needs both `mother` for the label and
   * `mother_id` for this call.
   */
  onViewMother: (id: string) => void
  onEdit: () => void
  onDelete: () => void
  /**
   * Its button is hidden while `isBusy` is set, so a second transfer cannot be started from the
   * card during the first.
   */
  onTransfer: () => void
}

/**
 * `actions` collects all remaining props and is spread into both `EditAndDelete` and
 * `StatusActions`, so a newly added callback reaches both unless it is taken out here.
 */
export function BirthCard({ project, birth, position, canEdit, ...actions }: BirthCardProps) {
  const { id, birth_number, birth_type, gender, mother, mother_id, notes, waiting } = birth
  const isFromDailyRecord = birth_number?.startsWith('dr_')
  // A number starting with `dr_` is replaced by a general title. Otherwise `B-01` gives "ولادة رقم
  // B-01", and a birth without a number in third place gives "مولود #3".
  const title = isFromDailyRecord
    ? 'سجل تشغيلي'
    : birth_number
      ? `ولادة رقم ${birth_number}`
      : `مولود #${position}`
  const statuses = birthStatuses(gender)
  // A missing or unlisted status is shown as alive. The cast is needed because the record holds
  // the status as a plain string.
  const status = statuses[birth.status as keyof typeof statuses] ?? statuses.alive
  // The weights and the status actions wait for this, since the path of the weights contains the
  // birth's id. Editing and deleting depend on `canEdit` alone.
  const isStored = isOnServer(birth)
  return (
    <RecordCard
      label={title}
      waiting={waiting}
      style={{ borderColor: `${status.color}66` }}
      badges={
        <>
          {isFromDailyRecord ? (
            <Badge size="sm" color={HUES.blue} label="من السجل التشغيلي" />
          ) : null}
          <Badge size="sm" {...status} />
          {birth_type ? (
            <Badge size="sm" color={HUES.amber} label={labelOf(BIRTH_TYPE_LABELS, birth_type)} />
          ) : null}
          <StatusBadge of={BIRTH_HEALTH_META} status={healthOf(birth)} />
        </>
      }
      actions={canEdit ? <EditAndDelete name={title} {...actions} /> : null}
    >
      <Row wrap style={styles.head}>
        <Column gap={0}>
          <Text size={12} color="mutedForeground">
            {title}
          </Text>
          <Heading title={formatDate(birth.birth_date)} />
        </Column>
        <InfoChips infos={countsOf(birth)} />
      </Row>
      {mother && mother_id ? (
        <Row>
          <ActionBtn
            icon="heart"
            label={`الأم: ${motherLabel(mother)}`}
            color={HUES.rose}
            onPress={() => actions.onViewMother(mother_id)}
          />
        </Row>
      ) : null}
      <Facts facts={factsOf(birth)} />
      {notes ? (
        <Text size={13} color="mutedForeground">
          {withNumbersInOrder(notes)}
        </Text>
      ) : null}
      {isStored ? (
        <MonthlyWeightsPanel path={`${birthKind(project).path}/${id}`} isBirth canEdit={canEdit} />
      ) : null}
      {isStored && canEdit && isAlive(birth) && remainingYoung(birth) > 0 ? (
        <Row wrap gap={6}>
          <StatusActions {...actions} />
          {actions.isBusy ? null : (
            <ActionBtn
              label={`نقل ${destinationOf(grownGender(birth))}`}
              color={HUES.sky}
              onPress={actions.onTransfer}
            />
          )}
        </Row>
      ) : null}
    </RecordCard>
  )
}

/**
 * Missing living and dead counts become 0, but a transferred count of 0 becomes null. The label of
 * that chip follows the recorded sex, whereas the transfer button follows `grownGender`, so the
 * two can differ.
 */
const countsOf = (birth: BirthRecord): Info[] => [
  { label: 'أحياء', value: birth.live_count ?? 0, color: HUES.green },
  { label: 'نافقة', value: birth.dead_count ?? 0, color: HUES.red },
  {
    label: destinationOf(birth.gender),
    value: birth.transferred_to_mothers || null,
    color: HUES.sky,
  },
  { label: 'كغ', value: birth.birth_weight_kg, color: HUES.amber },
]

/**
 * A filled list is shown as its length, so two treatments give "علاجات: 2"; an empty or missing
 * list falls back to the single `treatment` or `vaccine`. An unknown sex gives `false` instead of
 * text.
 */
const factsOf = ({ gender, breed, treatments, treatment, vaccines, vaccine }: BirthRecord) => [
  { text: gender && gender !== 'unknown' && `● ${labelOf(BIRTH_GENDER_LABELS, gender)}` },
  { text: breed && `السلالة: ${breed}` },
  {
    text: treatments?.length ? `علاجات: ${treatments.length}` : treatment && `علاج: ${treatment}`,
    color: HUES.amber,
  },
  {
    text: vaccines?.length ? `لقاحات: ${vaccines.length}` : vaccine && `لقاح: ${vaccine}`,
    color: HUES.green,
  },
]

const styles = StyleSheet.create({ head: { justifyContent: 'space-between' } })
