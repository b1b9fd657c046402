/*
 * Lists the content sections stored under one page key, or for one farm on that page, and gives a
 * user who may manage them the actions of each card. The rows come from useAppSections, and the
 * changes go out through useSectionWrites, with a message of its own for each kind of failure.
 * Editing and adding are handed back to the parent through onEdit and onAdd. A reorder rewrites
 * the positions of the whole list, so it runs one at a time and shows a strip below the list while
 * it is being saved.
 */
import type { ReactNode } from 'react'
import { ActivityIndicator, StyleSheet } from 'react-native'
import { isOnServer } from '@/lib/records'
import { type ContentSection, useAppSections, useSectionWrites } from '@/lib/sections'
import { useMayManage } from '@/lib/use-may-manage'
import { Colors } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Column, Row } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { useSingleRun } from '@/ui/use-single-run'
import type { FarmWithSections } from './pages'
import { nameOf, SectionCard } from './section-card'

type SectionListProps = {
  pageKey: string
  farm?: FarmWithSections
  onAdd?: () => void
  onEdit: (section: ContentSection) => void
  /** Shown above the cards. */
  children: ReactNode
}

/** The sections that are stored under one page key, or for one farm on that page. */
export function SectionList({ pageKey, farm, onAdd, onEdit, children }: SectionListProps) {
  const canManage = useMayManage()
  // Rows that still wait to be stored are asked for too, so the list can hold sections the server
  // doesn't have yet. What remains of the answer goes on to RecordList as it is.
  const { sections, ...list } = useAppSections(pageKey, farm?.id, { withWaiting: true })
  const { toggleVisibility, updateSection, duplicateSection, deleteSection, reorderSections } =
    useSectionWrites()

  // Positions are numbered afresh from 0 in the order of the ids, so the caller must pass the
  // complete order and not just the two rows that changed.
  const reorder = useSingleRun((ids: string[]) =>
    reportFailure(
      reorderSections.run(ids.map((id, position) => ({ id, position }))),
      'فشل تغيير الترتيب',
    ),
  )
  const isBusy = (id: string) =>
    [updateSection, duplicateSection, deleteSection].some(({ isRunning }) => isRunning(id))

  // Only stored sections take part in ordering, because the reorder sends their ids to the server.
  // A waiting row is therefore missing here and gets no move action.
  const order = sections.filter(isOnServer).map(({ id }) => id)
  const move = (id: string, step: -1 | 1) => {
    // The includes check comes first because indexOf gives -1 for an absent id, and a step of 1
    // would then pick the first row. At the top, index 0 with step -1 reads order[-1], which is
    // undefined, so there is no neighbour.
    const neighbour = order.includes(id) && order[order.indexOf(id) + step]
    if (!neighbour || reorder.running) return undefined
    // With the order a, b, c, moving b by -1 finds the neighbour a and gives b, a, c.
    const swapped = order.map((one) => (one === id ? neighbour : one === neighbour ? id : one))
    return () => void reorder.run(swapped)
  }

  // The move entries are computed while rendering and are undefined at the ends of the list or
  // during a reorder, whereas the others are always functions.
  const actionsOf = (section: ContentSection) => ({
    onToggle: (isVisible: boolean) =>
      reportFailure(toggleVisibility(section.id, isVisible), 'فشل تغيير الرؤية'),
    onEdit: () => onEdit(section),
    onDuplicate: () => reportFailure(duplicateSection.run(section.id), 'فشل نسخ القسم'),
    onMoveUp: move(section.id, -1),
    onMoveDown: move(section.id, 1),
    // The deletion is started by the dialog's callback, not by the press itself.
    onDelete: () =>
      platformConfirm(
        'حذف القسم',
        `هل تريد حذف "${nameOf(section)}"؟`,
        () => reportFailure(deleteSection.run(section.id), 'فشل حذف القسم'),
        'حذف',
        true,
      ),
  })

  const empty =
    pageKey === 'farms' || pageKey === 'dashboard'
      ? { title: 'لا توجد أقسام محتوى مضافة', actionLabel: 'إضافة قسم محتوى' }
      : { title: 'لا توجد أقسام في هذه الصفحة', actionLabel: 'إضافة أول قسم' }

  return (
    <>
      <RecordList
        filterKey={pageKey}
        list={{ ...list, rows: sections, isBusy }}
        header={<Column style={styles.header}>{children}</Column>}
        empty={{ ...empty, icon: 'layers', onAction: onAdd }}
        card={(section) => (
          <SectionCard section={section} actions={canManage ? actionsOf(section) : undefined} />
        )}
      />
      {reorder.running ? (
        <Row style={styles.saving}>
          <ActivityIndicator size="small" color={Colors.light.primary} />
          <Text size={13} color="primary">
            جاري حفظ الترتيب...
          </Text>
        </Row>
      ) : null}
    </>
  )
}

const styles = StyleSheet.create({
  header: { marginBottom: 12 },
  saving: { justifyContent: 'center', padding: 6, backgroundColor: Colors.light.primaryLight },
})
