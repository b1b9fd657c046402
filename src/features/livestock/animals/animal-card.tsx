/*
 * Shows one animal of the register as a card: its badges, facts, births and notes, with buttons
 * and two panels that fold out. The facts are built by small helpers below the component, which
 * turn the animal's fields into chips. Whether the weights are open is decided by the parent,
 * while the card itself remembers whether the daily logs are. An animal the server does not have
 * yet gets neither panels nor status buttons, since the panels ask by its id.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { type Amount, amountOf } from '@/lib/amount'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { isOnServer, type Waiting } from '@/lib/records'
import { Badge } from '@/ui/badge'
import { HUES } from '@/ui/colors'
import { formatDate, formatQuantity } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Row } from '@/ui/layout'
import { EditAndDelete, RecordCard } from '@/ui/record-card'
import { StatusBadge, statusOf } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { ActionBtn, Toggle } from '../register/action-btn'
import { healthOf } from '../register/health'
import { type Info, InfoChips } from '../register/info-chips'
import { MonthlyWeightsPanel } from '../register/monthly-weights'
import { StatusActions, type StatusActionsProps } from '../register/status-actions'
import { animalKind, type RegisterProject } from '../registers'
import {
  ANIMAL_GENDER_LABELS,
  ANIMAL_HEALTH_META,
  ANIMAL_STATUS_META,
  type BreedingAnimal,
  FROM_BIRTHS,
  isActive,
  olderBirths,
} from './animal'
import { AnimalDailyLogsPanel } from './animal-daily-logs'
import { BirthHistoryRow } from './birth-history-row'

/**
 * Whatever AnimalCard does not name in its parameters stays together as actions and is spread into
 * both EditAndDelete and StatusActions. A new callback for either of them therefore only has to be
 * added to the props.
 */
type AnimalCardProps = StatusActionsProps & {
  project: RegisterProject
  animal: Waiting<BreedingAnimal>
  canEdit: boolean
  isMother: boolean
  isMarked: boolean
  showsWeights: boolean
  onToggleWeights: () => void
  onViewBirths?: () => void
  onEdit: () => void
  onDelete: () => void
}

/**
 * canEdit alone controls the edit and delete buttons and is passed on to the weights panel;
 * leaving the herd also needs an active animal. isMother adds the birth count, the birth facts and
 * the two births kept as plain fields.
 */
export function AnimalCard({
  project,
  animal,
  canEdit,
  isMother,
  isMarked,
  showsWeights,
  ...actions
}: AnimalCardProps) {
  // Notes that contain FROM_BIRTHS are replaced as a whole by a badge, so other text in them is
  // not shown on the card.
  const { id, tag, name, status, notes, total_births_count, waiting } = animal
  // Tag "A-001" and name "Nour" give "A-001 (Nour)"; without a tag it is "--- (Nour)". The title
  // is also the card's label and the name given to the edit and delete buttons.
  const title = `${tag || '---'}${name ? ` (${name})` : ''}`
  // A status without a colour falls back to grey. The card's border appends 66 to this colour as
  // its hex alpha, about 40% opaque, so the colours have to be six-digit hex values.
  const { color = HUES.grey } = statusOf(ANIMAL_STATUS_META, status)
  // An id, because the list reuses a card for other animals.
  const [logsOf, setLogsOf] = useState<string | null>(null)
  // When the list gives this card another animal, logsOf still holds the former id, so the logs
  // are closed without an effect to reset them.
  const showsLogs = logsOf === id
  // Stricter than being in the herd: a resting animal counts as living but gets no sale or death
  // buttons here.
  const canLeave = canEdit && isActive(animal)
  return (
    <RecordCard
      label={title}
      waiting={waiting}
      style={isMarked ? styles.marked : { borderColor: `${color}66` }}
      badges={
        <>
          <StatusBadge of={ANIMAL_STATUS_META} status={status} />
          <StatusBadge of={ANIMAL_HEALTH_META} status={healthOf(animal)} />
        </>
      }
      actions={canEdit ? <EditAndDelete name={title} {...actions} /> : null}
    >
      <Row wrap>
        <Text color={color} size={10} aria-hidden>
          ●
        </Text>
        {/* The right-to-left mark keeps a Latin tag before the name. */}
        <Heading title={`\u200f${title}`} />
        {isMother && total_births_count ? (
          <Badge
            size="sm"
            icon="star"
            color={HUES.amber}
            label={String(total_births_count)}
            style={styles.star}
          />
        ) : null}
      </Row>
      <InfoChips
        infos={[...factsOf(animal), ...(isMother ? birthFacts(animal) : []), ...careFacts(animal)]}
      />
      {isMother
        ? olderBirths(animal).map((birth) => <BirthHistoryRow key={birth.num} {...birth} />)
        : null}
      {notes?.includes(FROM_BIRTHS) ? (
        <Badge size="sm" icon="arrow-up" color={HUES.darkSky} label={`منقول ${FROM_BIRTHS}`} />
      ) : notes ? (
        <Text size={13} color="mutedForeground">
          {withNumbersInOrder(notes)}
        </Text>
      ) : null}
      {isOnServer(animal) ? (
        <>
          <Row wrap gap={0} style={styles.toggles}>
            <Toggle
              label={showsWeights ? 'إخفاء الأوزان' : 'الأوزان الشهرية'}
              icon="bar-chart-2"
              color={HUES.darkCyan}
              expanded={showsWeights}
              onPress={actions.onToggleWeights}
            />
            <Toggle
              label={showsLogs ? 'إخفاء' : 'علاج ولقاح من السجل اليومي'}
              icon="activity"
              color={HUES.violet}
              expanded={showsLogs}
              onPress={() => setLogsOf(showsLogs ? null : id)}
            />
          </Row>
          {showsWeights ? (
            <MonthlyWeightsPanel path={`${animalKind(project).path}/${id}`} canEdit={canEdit} />
          ) : null}
          {showsLogs ? <AnimalDailyLogsPanel project={project} animalId={id} /> : null}
          {actions.onViewBirths || canLeave ? (
            <Row wrap gap={6}>
              {actions.onViewBirths ? (
                <ActionBtn label="عرض المواليد" color={HUES.rose} onPress={actions.onViewBirths} />
              ) : null}
              {canLeave ? <StatusActions {...actions} /> : null}
            </Row>
          ) : null}
        </>
      ) : null}
    </RecordCard>
  )
}

/**
 * Gives false rather than a text such as "0" with its unit, since a zero age, weight or price here
 * means that none was entered.
 */
const unlessZero = (amount: Amount | undefined, unit?: string) =>
  amountOf(amount) !== 0 && formatQuantity(amount, unit)

/**
 * An empty or missing day is passed through as it is, so formatDate is called only with a real
 * value.
 */
const dayIfAny = (day: string | null | undefined) => day && formatDate(day)

/**
 * These chips apply to either gender. The gender is looked up only when it is set, so an older
 * record without one gets no label, although genderOf counts it as female.
 */
const factsOf = (animal: BreedingAnimal): Info[] => [
  { label: 'السلالة', value: animal.breed },
  { label: 'الجنس', value: animal.gender && labelOf(ANIMAL_GENDER_LABELS, animal.gender) },
  { label: 'العمر', value: unlessZero(animal.age_years, 'سنة') },
  { label: 'الوزن', value: unlessZero(animal.weight_kg, 'كغ') },
  { label: 'سعر الشراء', value: unlessZero(animal.purchase_price) },
]

/**
 * Unlike the amounts above, missing birth counts become 0: for a mother, no births is a fact and
 * not a gap.
 */
const birthFacts = (mother: BreedingAnimal): Info[] => [
  { label: 'تاريخ الحمل', value: dayIfAny(mother.pregnancy_date), color: HUES.rose },
  { label: 'إجمالي الولادات', value: mother.total_births_count ?? 0, color: HUES.green },
  { label: 'أحياء', value: mother.total_live_births ?? 0, color: HUES.sky },
  { label: 'آخر ولادة', value: dayIfAny(mother.last_birth_date) },
]

/**
 * The lists of vaccines and treatments take precedence over the older plain fields, which are read
 * only when a list is missing or empty. Two listed vaccines show 2; with no list, vaccinated set
 * and a yearly count of 3, the chip reads 3× per year.
 */
const careFacts = ({ vaccines, treatments, ...older }: BreedingAnimal): Info[] => [
  vaccines?.length
    ? { label: 'اللقاحات', value: vaccines.length, color: HUES.violet }
    : {
        label: 'التلقيح',
        value: older.vaccinated && `${older.vaccine_count_year ?? 0}×/سنة`,
        color: HUES.violet,
      },
  treatments?.length
    ? { label: 'العلاجات', value: treatments.length, color: HUES.amber }
    : { label: 'العلاج', value: older.treatment, color: HUES.amber },
]

/**
 * The marked style takes the place of the status-coloured border and is not combined with it, so a
 * highlighted card looks the same for any status.
 */
const styles = StyleSheet.create({
  marked: { borderWidth: 2, borderColor: HUES.yellow, backgroundColor: HUES.paleYellow },
  toggles: { justifyContent: 'space-between' },
  star: { alignSelf: 'center' },
})
