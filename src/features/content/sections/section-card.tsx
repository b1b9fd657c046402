/*
 * Draws a content section as a card with its type, page, title, a line of facts and the roles that
 * see it. The card changes nothing itself: the switch and buttons call the functions in `actions`,
 * and without `actions` it is read-only. A section that isn't on the server yet keeps its switch
 * but has no row of buttons.
 */
import { StyleSheet } from 'react-native'
import { labelOf } from '@/lib/labels'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { isOnServer, type Waiting } from '@/lib/records'
import { ROLE_LABELS } from '@/lib/roles'
import { type ContentSection, getPageLabel, SECTION_TYPE_LABELS } from '@/lib/sections'
import { ActionButton } from '@/ui/action-button'
import { Badge } from '@/ui/badge'
import { IconButton } from '@/ui/icon-button'
import { Row } from '@/ui/layout'
import { CardTitle, RecordCard } from '@/ui/record-card'
import { storedFields } from '@/ui/sections/stored-fields'
import { Switch } from '@/ui/fields/switch'

/**
 * The spread comes first, so the `investor` label given here wins over the one in ROLE_LABELS, for
 * these cards only.
 */
const roleLabels = { ...ROLE_LABELS, investor: 'مستثمر' }

/**
 * An empty title falls back to the label of the type, so spoken labels such as that of the delete
 * button still name something. The visible title doesn't use this fallback but says that there is
 * no title.
 */
export const nameOf = ({ title, type }: ContentSection) =>
  title || labelOf(SECTION_TYPE_LABELS, type)

/**
 * The two moves are optional because a section may have no neighbour to change places with; the
 * caller leaves one out to disable its arrow.
 */
type Actions = {
  onToggle: (isVisible: boolean) => void
  onEdit: () => void
  onDuplicate: () => void
  /** Without one of these two, its arrow is disabled. */
  onMoveUp?: () => void
  onMoveDown?: () => void
  onDelete: () => void
}

type SectionCardProps = { section: Waiting<ContentSection>; actions?: Actions }

export function SectionCard({ section, actions }: SectionCardProps) {
  const { waiting, is_visible, visible_roles } = section
  const name = nameOf(section)
  // Decides two things below: a new section shows no position, and it can't be edited, copied,
  // moved or deleted from the card.
  const isNew = !isOnServer(section)
  // Read through storedFields because the content differs by type, and many types have no items.
  const itemCount = storedFields(section.content).items.length
  // Facts that don't apply are false and are filtered out before joining, so no stray dots remain.
  // A visible section at position 3 without items gives "ظاهر • الترتيب: 3".
  const facts = [
    is_visible ? 'ظاهر' : 'مخفي',
    !isNew && `الترتيب: ${section.position}`,
    itemCount > 0 && `${itemCount} عنصر`,
  ]
  return (
    <RecordCard
      label={name}
      waiting={waiting}
      badges={
        <>
          <Badge size="sm" variant="primary" label={labelOf(SECTION_TYPE_LABELS, section.type)} />
          <Badge size="sm" label={getPageLabel(section.page_target)} style={styles.page} />
        </>
      }
      actions={
        actions && <Switch label={`إظهار ${name}`} value={is_visible} onChange={actions.onToggle} />
      }
    >
      <CardTitle
        title={withNumbersInOrder(section.title || '(بدون عنوان)')}
        note={facts.filter(Boolean).join(' • ')}
      />
      {visible_roles?.length ? (
        <Row wrap gap={6}>
          {visible_roles.map((role) => (
            <Badge key={role} size="sm" variant="info" label={labelOf(roleLabels, role)} />
          ))}
        </Row>
      ) : null}
      {actions && !isNew ? (
        <Row gap={16}>
          <Row wrap style={styles.buttons}>
            <ActionButton icon="edit-2" label="تعديل" onPress={actions.onEdit} />
            <ActionButton icon="copy" label="نسخ" onPress={actions.onDuplicate} />
          </Row>
          <IconButton
            icon="arrow-up"
            label={`نقل ${name} للأعلى`}
            disabled={!actions.onMoveUp}
            onPress={() => actions.onMoveUp?.()}
          />
          <IconButton
            icon="arrow-down"
            label={`نقل ${name} للأسفل`}
            disabled={!actions.onMoveDown}
            onPress={() => actions.onMoveDown?.()}
          />
          <IconButton
            icon="trash-2"
            color="danger"
            label={`حذف ${name}`}
            onPress={actions.onDelete}
          />
        </Row>
      ) : null}
    </RecordCard>
  )
}

/**
 * `flex: 1` lets the text buttons take the free width, which pushes the icon buttons to the far
 * end of the row. The page badge is capped so that a long page name leaves room for the type.
 */
const styles = StyleSheet.create({ page: { maxWidth: '55%' }, buttons: { flex: 1 } })
