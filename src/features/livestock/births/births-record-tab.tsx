/*
 * Runs the register of births: it lists them as cards and carries out what their buttons ask for.
 * Recording and editing go through `BirthForm`, a sale through `AnimalSaleForm`; death, slaughter,
 * transfer and deletion first ask for confirmation. All births of the project are loaded once, and
 * the filter for one mother is applied here. A birth that is still waiting gets its mother's
 * details from the loaded animals, matched by id, so that its card can name her.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { grownGender, isAlive, remainingYoung } from '@/features/farm-records'
import { sumOf } from '@/lib/amount'
import { apiPost } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { Colors, HUES, tintOf } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { formatNumber } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { ActionBtn } from '../register/action-btn'
import { RegisterFrame } from '../register/register-frame'
import { AnimalSaleForm } from '../animal-sale-form'
import { HERD_COUNT_HINT } from '../register/status-actions'
import { getLivestockLabel } from '../register/species'
import { birthKind, type RegisterProject, useBirths, useBreedingAnimals } from '../registers'
import type { RegisterLinks } from '../register/use-register-links'
import { type BirthRecord, destinationOf } from './birth'
import { BirthCard } from './birth-card'
import { BirthForm } from './birth-form'

type BirthsRecordTabProps = Pick<
  RegisterLinks,
  'filterMother' | 'onViewMother' | 'onClearFilter'
> & {
  project: RegisterProject
  /**
   * Used by the sale form only.
   */
  currency?: string | null
  canEdit: boolean
}

/**
 * The keys are also the statuses that `recordDeath` may set, so another kind of death needs its
 * title and question here.
 */
const DEATHS = {
  dead: ['تسجيل كنافق', `هل تريد تسجيل هذا المولود كنافق؟ ${HERD_COUNT_HINT}`],
  culled: ['ذبح', `هل تريد تسجيل ذبح هذا المولود؟ ${HERD_COUNT_HINT}`],
} as const

/** The register of a herd's births, or of one mother's. */
export function BirthsRecordTab(props: BirthsRecordTabProps) {
  const { project, currency, canEdit, filterMother, onViewMother, onClearFilter } = props
  // Loaded without the mother filter, since the figures cover the whole herd.
  const births = useBirths(project)
  // Read now, so that the form can offer the mothers even if the connection is lost.
  const animals = useBreedingAnimals(project)
  // Null means closed, an empty object a new birth, and an object with `birth` an edit.
  const [form, setForm] = useState<{ birth?: BirthRecord } | null>(null)
  // Only the id is kept, so the sale form works from the row in the current list and not from a
  // copy made when the button was pressed.
  const [soldId, setSoldId] = useState<string | null>(null)
  const sold = useOpenRow(births.rows, soldId)

  // The path names the birth and the body is empty, so the sex used in the question is not sent.
  // `record` ties a running transfer to its birth, which lets `isRunning` mark that one card as
  // busy.
  const transferring = useWrite(
    (birth: BirthRecord) =>
      apiPost(`${birthKind(project).path}/${birth.id}/transfer`, {}, { about: birth }),
    { record: ({ id }) => id, fallback: 'فشل النقل' },
  )
  const transfer = (birth: BirthRecord) => {
    // The card words its transfer button from `grownGender` too, so button and question name the
    // same register. Anything but `male` is worded as female.
    const gender = grownGender(birth)
    const title = `نقل ${destinationOf(gender)}`
    const [register, one] = gender === 'male' ? ['الذكور', 'ذكر'] : ['الإناث', 'أنثى']
    const question = `هل تريد نقل هذا المولود إلى سجل ${register}؟ سيتم إنشاء سجل ${one} جديد تلقائياً.`
    // The request starts inside the callback, so nothing is sent before the user agrees.
    platformConfirm(title, question, () => reportFailure(transferring.run(birth)), title, true)
  }
  // The status goes through `births.setStatus`, the same function that the sale form receives.
  const recordDeath = (id: string, status: keyof typeof DEATHS) => {
    const [title, question] = DEATHS[status]
    platformConfirm(title, question, () => reportFailure(births.setStatus(id, status)), title, true)
  }
  // The request is wrapped in `run`; calling it directly here would delete the record before the
  // question was answered.
  const remove = (id: string) => {
    const run = () => reportFailure(births.remove(id))
    platformConfirm('حذف ولادة', 'هل تريد حذف سجل الولادة؟', run, 'حذف', true)
  }

  // A function because the frame supplies the number for the title. Without a filter it returns
  // the empty `filterMother` itself, so there is no banner.
  const banner = (shown: number) =>
    filterMother && (
      <Column style={styles.banner}>
        <Facts
          size={14}
          facts={[
            {
              icon: 'heart',
              text: `مواليد الأم: ${filterMother.label} (${shown})`,
              color: HUES.rose,
            },
          ]}
        />
        <Row wrap>
          <ActionBtn
            label="ملف الأم"
            color={HUES.rose}
            onPress={() => onViewMother(filterMother.id)}
          />
          <ActionBtn
            label="إزالة التصفية"
            icon="x-circle"
            color={HUES.rose}
            onPress={onClearFilter}
          />
        </Row>
      </Column>
    )
  // The words for the young come from the project's type, so the add button and the empty text fit
  // the species.
  const young = getLivestockLabel(project.project_type, 'young')
  const plural = getLivestockLabel(project.project_type, 'youngP')
  // With a filter, births without a mother drop out as well. If 3 of 40 births are hers, the list
  // gets 3 while `figuresOf` still counts 40. The frame is keyed by her id, so switching mothers
  // remounts it and clears its own state.
  const rows = births.rows.filter(({ mother_id }) => !filterMother || mother_id === filterMother.id)
  return (
    <>
      <RegisterFrame
        key={filterMother?.id}
        list={{ ...births, rows }}
        isActive={isAlive}
        figures={figuresOf(births.rows)}
        add={canEdit ? { label: `تسجيل ${young}`, onPress: () => setForm({}) } : undefined}
        banner={banner}
        empty={{
          icon: 'plus-circle',
          title: filterMother ? 'لا توجد ولادات لهذه الأم' : `لا توجد سجلات ${plural} بعد`,
        }}
        noneActive="لا توجد مواليد نشطة"
        card={(birth, index) => (
          <BirthCard
            project={project}
            canEdit={canEdit}
            onViewMother={onViewMother}
            birth={
              birth.waiting
                ? { ...birth, mother: animals.rows.find(({ id }) => id === birth.mother_id) }
                : birth
            }
            position={index + 1}
            isBusy={births.isBusy(birth.id) || transferring.isRunning(birth.id)}
            onEdit={() => setForm({ birth })}
            onDelete={() => remove(birth.id)}
            onSell={() => setSoldId(birth.id)}
            onDeath={(status) => recordDeath(birth.id, status)}
            onTransfer={() => transfer(birth)}
          />
        )}
      />
      <BirthForm
        project={project}
        visible={form !== null}
        birth={form?.birth}
        prefill={{ mother_id: filterMother?.id }}
        onClose={() => setForm(null)}
      />
      <AnimalSaleForm
        project={project}
        currency={currency}
        sold={
          sold && { id: sold.id, label: sold.birth_number || '---', young: remainingYoung(sold) }
        }
        setStatus={births.setStatus}
        onClose={() => setSoldId(null)}
      />
    </>
  )
}

/**
 * The last figure counts records, not young: a birth of three living triplets adds 3 to the living
 * but 1 to the births.
 */
function figuresOf(births: BirthRecord[]) {
  // Accepts any field name of a birth, text fields included, so the caller must pass one that
  // holds an amount.
  const total = (name: keyof BirthRecord) => formatNumber(sumOf(births, (birth) => birth[name]))
  return [
    { label: 'أحياء', value: total('live_count'), color: HUES.green },
    { label: 'نافقة', value: total('dead_count'), color: HUES.red },
    { label: 'للأمهات', value: total('transferred_to_mothers'), color: HUES.sky },
    { label: 'ولادة', value: formatNumber(births.length) },
  ]
}

const styles = StyleSheet.create({
  banner: { padding: 12, borderRadius: Colors.radius, backgroundColor: tintOf(HUES.rose) },
})
