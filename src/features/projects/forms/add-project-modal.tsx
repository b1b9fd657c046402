/*
 * Creates a project in two steps, the choice of a type and then a form with the fields of that
 * type. `AddProjectModal` holds the choice and passes it to `DataFormPhase`, which fills in the
 * first values, and on saving builds the project and creates it under its farm. `RefusedProject`
 * enters the same form from the other side: it takes a creation that was refused, finds the farm
 * in its path, and reopens the form with the values that were sent.
 */
import { useState } from 'react'
import { useFormContext, useWatch } from 'react-hook-form'
import { StyleSheet } from 'react-native'
import {
  type FarmProject,
  PROJECT_STATUS_EXTENDED_LABELS,
  PROJECT_TYPE_ICONS,
  projectKind,
  useFarmDetail,
} from '@/features/farm-records'
import { today } from '@/lib/dates'
import { optionsOf } from '@/lib/labels'
import { useRecordWrites } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { Card } from '@/ui/card'
import { ChipPicker } from '@/ui/forms/chip-picker'
import { CodeEntry } from '@/ui/forms/code-entry'
import { RecordForm } from '@/ui/forms/record-form'
import { type ReopenedFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { Heading } from '@/ui/heading'
import { Column, Row } from '@/ui/layout'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { Text } from '@/ui/text'
import { useOpeningKey } from '@/ui/sheets/use-opening-key'
import {
  CapitalEntry,
  ChipEntry,
  DateEntry,
  DetailsEntry,
  HerdEntries,
  SeasonEntries,
  SizeEntries,
  TextEntry,
  UnitEntry,
} from './project-entries'
import { ADD_PROJECT_TYPE_GROUPS, type OfferedType, offeredType } from './offered-types'
import { emptyProject, newProject, newProjectSchema, storedValues } from './project-values'
import { getProjectFieldConfig } from '../project-fields'

/**
 * A new project can start in these four statuses only, while the edit form offers all of the
 * labels. The order is that of `optionsOf`, not of this array.
 */
const ADD_PROJECT_STATUS_OPTIONS = optionsOf(PROJECT_STATUS_EXTENDED_LABELS).filter(({ value }) =>
  ['establishing', 'active', 'producing', 'paused'].includes(value),
)

/**
 * Each text is the label of a chip, the value saved in `fish_type` and a part of the suggested
 * project name, so a changed spelling affects all three.
 */
const FISH_KIND_OPTIONS = ['بلطي (تيلابيا)', 'سلمون', 'روبيان (جمبري)', 'كارب', 'تونة']

type AddProjectModalProps = {
  visible: boolean
  farmId: string
  currency?: string | null
  onClose: () => void
}

/**
 * A new project: first its type, then the form of that type. Going back and choosing the same type
 * again shows the form as it was left.
 */
export function AddProjectModal({ visible, onClose, ...farm }: AddProjectModalProps) {
  // Kept apart from `showsTypes` so that going back merely hides the form. Clearing the type there
  // would lose what was typed.
  const [chosen, setChosen] = useState<OfferedType | null>(null)
  // `close` needn't reset this: without a chosen type the form isn't visible anyway, and `select`
  // sets it again.
  const [showsTypes, setShowsTypes] = useState(true)
  // A hidden modal shows no form, even if its parent hid it without going through `close` and
  // `chosen` is still set.
  const shown = visible ? chosen : null
  const select = (type: OfferedType) => {
    setChosen(type)
    setShowsTypes(false)
  }
  // Runs both when the list of types is dismissed and after a save, so the next opening starts
  // with no type chosen.
  const close = () => {
    setChosen(null)
    onClose()
  }
  // The form is mounted beside the list of types, not in its place, so its state outlives a step
  // back. Its key depends on the type: another type mounts a new form, and values of one type
  // don't end up in another.
  return (
    <>
      <PageSheet visible={visible} onClose={close} title="اختر نوع المشروع" tone="primary">
        <TypeSelectionPhase onSelect={select} />
      </PageSheet>
      <DataFormPhase
        {...farm}
        key={useOpeningKey(visible, shown?.type)}
        chosen={shown}
        hidden={showsTypes}
        leadsBack
        onBack={() => setShowsTypes(true)}
        onSaved={close}
      />
    </>
  )
}

/**
 * The two digits added to `color` are its opacity in hex: 0d is 13 of 255, about 5%, and 40 is 64
 * of 255, about 25%. A group's colour must therefore be written as # and six digits.
 */
const TypeSelectionPhase = ({ onSelect }: { onSelect: (type: OfferedType) => void }) =>
  ADD_PROJECT_TYPE_GROUPS.map(({ id, icon, heading, color, types }) => (
    <Column key={id}>
      <Heading title={`${icon} ${heading}`} color={color} />
      <Row wrap style={styles.types}>
        {types.map((offered) => (
          <Card
            key={offered.type}
            accessibilityLabel={offered.label}
            onPress={() => onSelect(offered)}
            elevation="none"
            padding={8}
            style={[styles.type, { backgroundColor: `${color}0d`, borderColor: `${color}40` }]}
          >
            <Text size={26}>{PROJECT_TYPE_ICONS[offered.type]}</Text>
            <Text weight="semibold" size={13} color={color} numberOfLines={2} style={styles.label}>
              {offered.label}
            </Text>
          </Card>
        ))}
      </Row>
    </Column>
  ))

type DataFormPhaseProps = Pick<AddProjectModalProps, 'farmId' | 'currency'> & {
  chosen: OfferedType | null
  /** Hides the form while the types are shown. */
  hidden?: boolean
  /**
   * Set only where there is a list of types to return to; a reopened form has none.
   */
  leadsBack?: boolean
  /**
   * Also what the sheet calls when it is closed, so closing the form of a new project leads to the
   * types, not out of the modal.
   */
  onBack: () => void
  onSaved: () => void
  /** Instead of the usual values of a new project. */
  prefill?: object
}

function DataFormPhase({
  farmId,
  currency,
  chosen,
  prefill,
  onBack,
  ...sheet
}: DataFormPhaseProps) {
  const { user } = useAuth()
  const { create } = useRecordWrites(projectKind(farmId))
  // Without a choice both are empty strings. The form isn't visible then, but it stays mounted and
  // its hooks and field settings still have to work.
  const { type = '', label = '' } = chosen ?? {}
  const config = getProjectFieldConfig(type)
  // A given `prefill` replaces the usual values as a whole and isn't merged with them, so a
  // reopened project without a start date doesn't silently get today's. The type is taken from the
  // choice when saving, as no field holds it.
  return (
    <RecordForm
      {...sheet}
      visible={chosen !== null}
      onClose={onBack}
      title={`إضافة: ${label}`}
      subtitle={`نوع المشروع: ${label}`}
      tone="primary"
      schema={newProjectSchema}
      empty={emptyProject}
      prefill={() =>
        prefill ?? {
          name: label,
          unit: config.defaultUnit,
          status: 'establishing',
          start_date: today(),
        }
      }
      save={(values) => create({ ...newProject(type, values), created_by: user?.id ?? 'unknown' })}
      saveLabel="إضافة المشروع"
      savingLabel="جارٍ الحفظ..."
      invalidTitle="خطأ"
    >
      <TextEntry name="name" label="اسم المشروع" placeholder="أدخل اسم المشروع" required />
      {type === 'fish' ? <FishKindEntry label={label} /> : null}
      {config.showLivestockCode ? (
        <CodeEntry
          name="livestock_code"
          label="رمز المشروع"
          placeholder="LVS-001"
          path="/livestock/next-code"
          optional
        />
      ) : null}
      <HerdEntries type={type} />
      <SizeEntries config={config} />
      <SeasonEntries config={config} />
      <UnitEntry config={config} />
      <ChipEntry
        name="status"
        label="حالة المشروع"
        options={ADD_PROJECT_STATUS_OPTIONS}
        keepsChoice
      />
      <DetailsEntry />
      <TextEntry
        name="notes"
        label="ملاحظات خاصة"
        placeholder="ملاحظات إضافية أو سرية..."
        multiline
      />
      <CapitalEntry currency={currency} />
      <DateEntry name="start_date" label="تاريخ بدء المشروع" />
    </RecordForm>
  )
}

/**
 * Matches the creation of a project and captures its farm: `/farms/12/projects` gives 12. The `$`
 * keeps out longer paths such as `/farms/12/projects/7`, which belong to a project that already
 * exists.
 */
const NEW_PROJECT_PATH = /^\/farms\/([^/]+)\/projects$/

/**
 * The `!` after `exec` relies on `ReopenRefused` handing over only paths that match its `kind`.
 */
export const RefusedProject = () => (
  <ReopenRefused<FarmProject> kind={NEW_PROJECT_PATH}>
    {(form, path) => <RefusedForm {...form} farmId={NEW_PROJECT_PATH.exec(path)![1]!} />}
  </ReopenRefused>
)

function RefusedForm({
  farmId,
  prefill,
  onClose,
}: ReopenedFormProps<FarmProject> & { farmId: string }) {
  const project = prefill as FarmProject
  // Leaving and saving both end in `onClose`, since there is no earlier step here.
  return (
    <DataFormPhase
      farmId={farmId}
      currency={useFarmDetail(farmId).farm?.currency}
      chosen={offeredType(project.project_type)}
      prefill={storedValues(project)}
      onBack={onClose}
      onSaved={onClose}
    />
  )
}

/** A chosen kind also completes the project's name, unless somebody has typed another. */
function FishKindEntry({ label }: { label: string }) {
  const { getValues, setValue } = useFormContext<typeof emptyProject>()
  const kind: string = useWatch({ name: 'fish_type' })
  const choose = (chosen: string) => {
    // Names that this form could have suggested itself: empty, the bare label, or the label with
    // one of the kinds. With the label "Fish", "Fish سلمون" becomes "Fish كارب" when that chip is
    // chosen, but "Pond 2" stays.
    const suggested = ['', label, ...FISH_KIND_OPTIONS.map((other) => `${label} ${other}`)]
    if (suggested.includes(getValues('name').trim())) setValue('name', `${label} ${chosen}`)
    setValue('fish_type', chosen)
  }
  // The chips and the text field share `fish_type`, so a typed kind that equals an option also
  // selects its chip. Typing a kind leaves the name alone; only a chip goes through `choose`.
  return (
    <>
      <ChipPicker
        label="نوع السمك"
        options={FISH_KIND_OPTIONS.map((value) => ({ value, label: value }))}
        value={kind.trim()}
        onSelect={choose}
        keepsChoice
      />
      <TextEntry name="fish_type" label="أو اكتب نوع غير موجود (اختياري)" />
    </>
  )
}

/**
 * Three cards to a row: 3 × 31.5% is 94.5%, which leaves 5.5% for the gaps between them.
 */
const styles = StyleSheet.create({
  types: { alignItems: 'stretch' },
  type: { width: '31.5%', alignItems: 'center', justifyContent: 'center' },
  label: { textAlign: 'center' },
})
