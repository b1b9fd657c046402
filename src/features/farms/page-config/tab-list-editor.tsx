/*
 * Shows one audience's tabs as a list to arrange and rename. `editedTabs` adds the offered tabs
 * that the list lacks, switched off, and only a visible tab links to its content sections.
 */
import { ArrangeList } from '@/ui/lists/arrange-list'
import { Text } from '@/ui/text'
import type { FarmTabEntry } from './default-farm-tabs'
import { editedTabs, sectionPageOfTab } from './editor-lists'

type TabListEditorProps = {
  tabs: readonly FarmTabEntry[]
  onChange: (tabs: FarmTabEntry[]) => void
  onOpenSections: (page: string) => void
}

export function TabListEditor({ tabs, onChange, onOpenSections }: TabListEditorProps) {
  return (
    <>
      <ArrangeList
        canRename
        items={editedTabs(tabs)}
        onChange={onChange}
        row={({ id, icon, visible }) => ({
          icon,
          note: id,
          link: visible
            ? {
                label: 'إضافة/تعديل محتوى التبويب',
                // A tab without a page of its own, such as `phases`, opens the overview's
                // sections.
                onPress: () => onOpenSections(sectionPageOfTab(id)),
              }
            : undefined,
        })}
      />
      <Text size={13} color="mutedForeground">
        {'اضغط "إضافة/تعديل محتوى التبويب" لإضافة أقسام مخصصة داخل ذلك التبويب'}
      </Text>
    </>
  )
}
