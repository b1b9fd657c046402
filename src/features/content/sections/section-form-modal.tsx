/*
 * Adds or edits a content section in a RecordForm, with a preview that follows the input. The
 * parts inside share the form's state instead of props: the type chosen at the top decides which
 * inputs ContentEntries shows, and Preview watches all values. Saving then goes one of two ways:
 * an edit sends only what changed, a new section is sent whole under the key that its placement
 * gives. RefusedSection opens the same form again for a section that was refused.
 */
import { useWatch } from 'react-hook-form'
import { StyleSheet } from 'react-native'
import { z } from 'zod'
import { roleChips } from '@/features/role-screens'
import { optionsOf, toggled } from '@/lib/labels'
import { ownChange } from '@/lib/own-changes'
import type { Role } from '@/lib/roles'
import { type ContentSection, SECTION_TYPE_LABELS, useSectionWrites } from '@/lib/sections'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { FieldFrame } from '@/ui/fields/field-frame'
import { MultiChipPicker } from '@/ui/forms/chip-picker'
import { entriesOf, labelsIn, useEntry } from '@/ui/forms/entries'
import { RecordForm } from '@/ui/forms/record-form'
import { type NewRecordFormProps, ReopenRefused } from '@/ui/forms/reopen-refused'
import { emptyValues } from '@/ui/forms/value-kinds'
import { Heading } from '@/ui/heading'
import { Column } from '@/ui/layout'
import { SectionRenderer } from '@/ui/sections/section-renderer'
import { SectionAudienceNote } from '@/ui/sections/section-audience-note'
import { Text } from '@/ui/text'
import { ContentEntries } from './content-entries'
import type { FarmWithSections } from './pages'
import { placedKey, PlacementEntries } from './placement-entries'

/**
 * Describes the form's values, which differ from the stored section in two ways. `scope` exists
 * only here and is turned into part of the page key on saving. `visible_roles` is a list while
 * editing, and an empty one becomes null, which stands for all roles.
 */
const schema = z.object({
  type: z.string(),
  title: z.string(),
  page_target: z.string(),
  scope: z.enum(['farm', 'semi_global', 'global']),
  is_visible: z.boolean(),
  // It also contains the keys for which the form has no input.
  content: z.record(z.string(), z.unknown()),
  visible_roles: z
    .array(z.string())
    .transform((roles) => (roles.length ? (roles as Role[]) : null)),
})

/**
 * With `scope` at 'farm', a section added from a farm reaches only that farm unless the user
 * widens it.
 */
const empty = emptyValues(schema, {
  type: 'announcement',
  scope: 'farm',
  is_visible: true,
  content: {},
  visible_roles: [],
})

const { TextEntry, ChipEntry, SwitchEntry } = entriesOf<typeof empty>()

type SectionFormModalProps = NewRecordFormProps<ContentSection> & {
  /** The section to edit, as it was when the form opened. Without it, a new one is added. */
  section?: ContentSection
  /**
   * Used only when there is no `prefill`, which brings its own values.
   */
  initialPage?: string
  farm?: FarmWithSections
}

export function SectionFormModal({
  section,
  initialPage,
  farm,
  prefill,
  ...sheet
}: SectionFormModalProps) {
  const { createSection, updateSection } = useSectionWrites()
  // On an edit, `content` is taken out of the changes and reduced by ownChange against the section
  // as it was when the form opened; if it didn't change, it isn't sent at all. For a new section
  // `scope` is split off because placedKey has already worked it into `page_target`. The
  // subscription comes from the farm, or from `prefill` when the form is reopened without one.
  return (
    <RecordForm
      {...sheet}
      title={section ? 'تعديل القسم' : 'إضافة قسم جديد'}
      schema={schema}
      empty={empty}
      record={section}
      shared={section}
      prefill={prefill ?? { page_target: initialPage }}
      save={({ scope, ...values }, { content, ...changes }) =>
        section
          ? updateSection.run({
              id: section.id,
              page: section.page_target,
              changes: {
                ...changes,
                ...(content && { content: ownChange(section.content ?? {}, content) }),
              },
            })
          : createSection.run({
              ...values,
              page_target: placedKey(values.page_target, scope, farm),
              subscription_id: farm?.subscription_id ?? prefill?.subscription_id,
            })
      }
    >
      <ChipEntry
        name="type"
        label="نوع القسم"
        options={optionsOf(SECTION_TYPE_LABELS)}
        keepsChoice
      />
      {section ? (
        <SectionAudienceNote pageKey={section.page_target} />
      ) : (
        <PlacementEntries farm={farm} />
      )}
      <TextEntry name="title" label="العنوان" placeholder="عنوان القسم..." />
      <SwitchEntry name="is_visible" label="ظاهر للمستخدمين" />
      <RolesEntry />
      <Heading title="محتوى القسم" />
      <ContentEntries />
      <Heading title="معاينة حية" />
      <Preview />
    </RecordForm>
  )
}

/** Stored roles that are not among the five offered ones stay chosen, and are counted. */
function RolesEntry() {
  const label = 'يظهر لهذه الأدوار'
  // `chosen` may hold roles that have no chip. They survive a tap because `toggled` works on the
  // whole list, not on the chips.
  const { value: chosen, onChange } = useEntry('visible_roles', label, labelsIn(roleChips))
  // An empty choice means all roles, so the button that empties the list is the way back to
  // everyone and is shown only while something is chosen.
  return (
    <FieldFrame label={label}>
      <Text size={12} color="mutedForeground">
        {chosen.length ? `${chosen.length} دور محدد` : 'لجميع الأدوار — اضغط لتحديد أدوار معينة'}
      </Text>
      <MultiChipPicker
        bare
        label={label}
        chosen={chosen}
        options={roleChips.map((role) => ({
          ...role,
          icon: chosen.includes(role.value) ? 'check-circle' : undefined,
        }))}
        onToggle={(role) => onChange(toggled(chosen, role))}
      />
      {chosen.length ? (
        <Button
          label="← إعادة لجميع الأدوار"
          variant="ghost"
          size="sm"
          onPress={() => onChange([])}
        />
      ) : null}
    </FieldFrame>
  )
}

function Preview() {
  // The watched values may be incomplete, hence the defaults for the texts that ContentSection
  // requires.
  const { type = '', title = '', page_target = '', content } = useWatch<typeof empty>()
  // Fields that the form doesn't have get fixed values. Visibility and roles are fixed too, so the
  // preview stays the same when the section is hidden or limited to some roles.
  const section: ContentSection = {
    type,
    title,
    page_target,
    content,
    id: '__preview__',
    position: 0,
    is_visible: true,
    visible_roles: null,
    created_by: '',
    created_at: '',
    updated_at: '',
  }
  // A tap on a link would lead away from the form; questions only unfold.
  const touch = type !== 'faq' && styles.untouchable
  return (
    <Column role="group" aria-label="معاينة حية" gap={0} style={[styles.preview, touch]}>
      <SectionRenderer section={section} />
    </Column>
  )
}

/**
 * Anchored at both ends, so it matches the path for adding a section but not "/sections/reorder"
 * or the path of a single section.
 */
const SECTIONS_PATH = /^\/sections$/

/**
 * No farm is passed, so placedKey leaves the page key as it stands, and the form offers a choice
 * of page instead of scope.
 */
export const RefusedSection = () => (
  <ReopenRefused<ContentSection> kind={SECTIONS_PATH}>
    {(form) => <SectionFormModal {...form} />}
  </ReopenRefused>
)

const styles = StyleSheet.create({
  preview: {
    minHeight: 56,
    padding: 12,
    paddingBottom: 0,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: Colors.radius,
    borderColor: Colors.light.primaryMid,
  },
  untouchable: { pointerEvents: 'none' },
})
