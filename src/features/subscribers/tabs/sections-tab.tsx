/*
 * Manages the content sections of one subscriber: adding, editing, reordering, hiding and deleting
 * them. The tab reads the sections, sorts them by position and gives each card its callbacks; the
 * cards run their own updates and deletions, while creating and reordering stay in the tab. During
 * a reorder the new order stands in for the stored one, and further moves are blocked until its
 * save has ended. The form for a new section and the one inside a card share their fields but
 * follow different schemas.
 */
import { useState } from 'react'
import { useWatch } from 'react-hook-form'
import { ActivityIndicator } from 'react-native'
import { z } from 'zod'
import { labelOf, optionsOf } from '@/lib/labels'
import type { Waiting } from '@/lib/records'
import {
  type ContentSection,
  getPageLabel,
  SECTION_TYPE_LABELS,
  useAppSections,
  useSectionWrites,
} from '@/lib/sections'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { withWhatFailed, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { EmptyState } from '@/ui/states/empty-state'
import { ErrorState } from '@/ui/states/error-state'
import { FilterChip } from '@/ui/lists/filter-chip'
import { CardForm } from '@/ui/forms/card-form'
import { entriesOf } from '@/ui/forms/entries'
import { requiredText } from '@/ui/forms/value-kinds'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { CardTitle, WaitingBadge } from '@/ui/record-card'
import { SectionAudienceNote } from '@/ui/sections/section-audience-note'
import { TabPage } from '@/ui/bars/tab-page'
import { TabHeading } from './tab-heading'

/**
 * The pages that can be chosen for a section here. A section on another page still gets a name,
 * because SectionCard falls back to getPageLabel.
 */
const PAGE_LABELS: Record<string, string> = {
  dashboard: 'لوحة القيادة',
  farms: 'المزارع',
  investor: 'العميل / المستثمر',
  services: 'الخدمات',
  home: 'الصفحة الرئيسية',
  projects: 'المشاريع',
  reports: 'التقارير',
}

const SUBSCRIBER_SECTION_PAGE_OPTIONS = optionsOf(PAGE_LABELS)

/**
 * The types offered in the forms. The const assertion keeps the literal strings, so each can index
 * SECTION_TYPE_LABELS, and a value without a label there is a type error.
 */
const SUBSCRIBER_SECTION_TYPE_OPTIONS = (
  [
    'announcement',
    'info_block',
    'notice',
    'rich_text',
    'promo_banner',
    'quick_actions',
    'faq',
    'company_info',
    'contact_info',
  ] as const
).map((value) => ({ value, label: SECTION_TYPE_LABELS[value] }))

/**
 * For an existing section, whose title may be empty; the card then shows a dash.
 */
const editedSchema = z.object({
  title: z.string().trim(),
  type: z.string(),
  page_target: z.string(),
})
/**
 * Replaces just the rule for the title, so a new section can't be saved without one.
 */
const newSchema = editedSchema.extend({ title: requiredText('العنوان مطلوب') })

/**
 * A new section starts as an announcement on the dashboard, so both chip fields hold a valid
 * choice from the start.
 */
const empty = { title: '', type: 'announcement', page_target: 'dashboard' }

const { TextEntry, ChipEntry } = entriesOf<typeof empty>()

/** The content sections on the pages of one subscriber company. */
export function SubscriptionSectionsTab({ subscriptionId }: { subscriptionId: string }) {
  // The first two arguments are left undefined, so the subscription is the one condition given
  // here.
  const { sections, loading, error, refresh } = useAppSections(undefined, undefined, {
    subscriptionId,
  })
  const { createSection, reorderSections } = useSectionWrites()
  const [adding, setAdding] = useState(false)
  // The last section added. Its id is the form's key, so a save mounts a new form, and its type
  // and page are filled in there, which helps when adding several sections to one page. The title
  // isn't kept.
  const [lastAdded, setLastAdded] = useState<{ id?: string; type: string; page_target: string }>()
  // One id for the whole tab, so opening the form in one card closes the form in another.
  const [editedId, setEditedId] = useState<string | null>(null)
  /** The new order while it is being saved. */
  const [newOrder, setNewOrder] = useState<ContentSection[] | null>(null)
  // Sorts a copy, because sort works in place and would otherwise change the array that belongs to
  // useAppSections.
  const shown = newOrder ?? [...sections].sort((one, other) => one.position - other.position)

  // Moves a section from one place to another, shows the result at once and then saves it.
  const move = async (from: number, to: number) => {
    const order = [...shown]
    // The inner splice runs first, so the target place counts in the list without the moved
    // section. With A, B, C and a move from 2 to 1, C is taken out and put back at 1, which gives
    // A, C, B.
    order.splice(to, 0, ...order.splice(from, 1))
    setNewOrder(order)
    // Every section gets its index as its position, not just the two that changed places, so gaps
    // or duplicates in the stored positions are gone after a move.
    const places = order.map(({ id }, position) => ({ id, position }))
    // Awaited, so that the new order stays on screen until the write has ended.
    await reportFailure(reorderSections.run(places), 'تعذّر حفظ الترتيب')
    // Cleared after a reported failure as well, so the list then returns to the stored order.
    setNewOrder(null)
  }
  // Returns undefined when there is nothing to swap with or a reorder is being saved, and the
  // arrow is then disabled. For the first card, place - 1 is -1, and shown[-1] is undefined.
  // Blocking moves during a save keeps two orders from being sent at the same time.
  const mover = (from: number, to: number) =>
    !newOrder && shown[to] ? () => void move(from, to) : undefined

  // The order of the tests matters: an empty list means "no sections" only once loading has ended
  // without an error. It is called only when there are no cards, so sections already shown stay
  // visible during a refresh.
  const whenEmpty = () => {
    if (loading) return <LoadingSpinner fullScreen={false} />
    if (error) return <ErrorState description={error} onRetry={refresh} />
    return <EmptyState icon="layers" title="لا توجد أقسام مخصصة لهذا المشترك" />
  }

  return (
    <TabPage>
      <TabHeading
        title="الأقسام المخصصة"
        count={loading || error ? undefined : shown.length}
        adding={adding}
        onToggle={() => {
          // Opening or closing this form also closes the one inside a card.
          setAdding(!adding)
          setEditedId(null)
        }}
      />
      <CardForm
        key={lastAdded?.id}
        hidden={!adding}
        title="قسم جديد"
        saveLabel="حفظ القسم"
        savingLabel="جاري الحفظ..."
        invalidTitle="خطأ"
        schema={newSchema}
        empty={empty}
        prefill={lastAdded}
        save={(section) =>
          withWhatFailed(
            createSection.run({ ...section, subscription_id: subscriptionId, is_visible: true }),
            'تعذّر إنشاء القسم',
          )
        }
        onSaved={(created, { type, page_target }) => {
          setAdding(false)
          // Also changes the form's key, so the next section starts in a new form with this type
          // and page.
          setLastAdded({ id: (created as ContentSection).id, type, page_target })
        }}
      >
        <SectionFields placeholder="اكتب عنوان القسم..." />
      </CardForm>
      {shown.length === 0 ? whenEmpty() : null}
      {shown.map((section, place) => (
        <SectionCard
          key={section.id}
          section={section}
          editing={section.id === editedId}
          onEditing={(editing) => setEditedId(editing ? section.id : null)}
          onUp={mover(place, place - 1)}
          onDown={mover(place, place + 1)}
        />
      ))}
    </TabPage>
  )
}

/**
 * The fields shared by both forms. They must be rendered inside a CardForm, because useWatch gets
 * no control here and takes it from the surrounding form.
 */
function SectionFields({ placeholder }: { placeholder: string }) {
  // Watched so that the audience note follows the chosen page before anything is saved.
  const page: string = useWatch({ name: 'page_target' })
  return (
    <>
      <TextEntry name="title" label="عنوان القسم" placeholder={placeholder} />
      <ChipEntry
        name="page_target"
        label="الصفحة"
        options={SUBSCRIBER_SECTION_PAGE_OPTIONS}
        keepsChoice
      />
      <SectionAudienceNote pageKey={page} />
      <ChipEntry name="type" label="النوع" options={SUBSCRIBER_SECTION_TYPE_OPTIONS} keepsChoice />
    </>
  )
}

type SectionCardProps = {
  /**
   * The section may carry a waiting mark, which shows as a badge on the card.
   */
  section: Waiting<ContentSection>
  editing: boolean
  /**
   * Receives the wanted state: true opens this card's form and false closes it.
   */
  onEditing: (editing: boolean) => void
  /** Missing if the section can't move that way. */
  onUp?: () => void
  onDown?: () => void
}

/**
 * Shows one section with its actions and, while it is being edited, its form. The tab decides
 * which card is open and where a card can move; visibility, changes and deletion are written from
 * here. The visibility chip sends the opposite of the current state, and the form passes on its
 * second argument, the changes, along with the id.
 */
function SectionCard({ section, editing, onEditing, onUp, onDown }: SectionCardProps) {
  const { id, title, type, page_target, is_visible } = section
  const { updateSection, toggleVisibility, deleteSection } = useSectionWrites()
  // Used for the card's title and in the labels of its buttons, so a section without a title still
  // has something to be called by.
  const name = title || '—'
  // The company's own managers can place sections on other pages too.
  const page = PAGE_LABELS[page_target] ?? getPageLabel(page_target)

  // The deletion starts only in the confirm callback. The button is disabled while one is running,
  // so it can't be started twice from this card.
  const askToDelete = () =>
    platformConfirm(
      'حذف القسم',
      `هل تريد حذف "${title}"؟`,
      () => reportFailure(deleteSection.run(id), 'تعذّر حذف القسم'),
      'حذف',
      true,
    )
  // A missing handler both disables the arrow and makes its press do nothing.
  const arrow = (icon: 'arrow-up' | 'arrow-down', label: string, onPress?: () => void) => (
    <IconButton
      icon={icon}
      label={label}
      size={18}
      disabled={!onPress}
      onPress={() => onPress?.()}
    />
  )

  return (
    <Card padding={12} role="group" aria-label={name} style={{ gap: 6 }}>
      <CardTitle title={name} note={`${labelOf(SECTION_TYPE_LABELS, type)} · ${page}`} />
      <SectionAudienceNote pageKey={page_target} />
      {section.waiting ? <WaitingBadge /> : null}
      <Row gap={16}>
        <FilterChip
          selected
          label={is_visible ? 'ظاهر' : 'مخفي'}
          icon={is_visible ? 'eye' : 'eye-off'}
          accent={is_visible ? 'primary' : 'warning'}
          onPress={() => reportFailure(toggleVisibility(id, !is_visible), 'تعذّر تحديث الظهور')}
        />
        {updateSection.running ? <ActivityIndicator color={Colors.light.primary} /> : null}
        <Column grow />
        {arrow('arrow-up', `تقديم ${name}`, onUp)}
        {arrow('arrow-down', `تأخير ${name}`, onDown)}
        <IconButton
          icon={editing ? 'x' : 'edit-2'}
          size={18}
          label={editing ? 'إغلاق التعديل' : `تعديل ${name}`}
          onPress={() => onEditing(!editing)}
        />
        <IconButton
          icon="trash-2"
          size={18}
          color="danger"
          label={`حذف ${name}`}
          disabled={deleteSection.running}
          onPress={askToDelete}
        />
      </Row>
      {editing ? (
        <CardForm
          title="تعديل القسم"
          saveLabel="حفظ التعديلات"
          savingLabel="جاري الحفظ..."
          schema={editedSchema}
          empty={empty}
          record={section}
          save={(_, changes) =>
            withWhatFailed(updateSection.run({ id, changes }), 'تعذّر حفظ التعديلات')
          }
          onClose={() => onEditing(false)}
        >
          <SectionFields placeholder="عنوان القسم..." />
        </CardForm>
      ) : null}
    </Card>
  )
}
