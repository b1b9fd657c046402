/*
 * Shows one audience's overview blocks as a list to arrange, with a short help text below it. The
 * stored list passes through `editedBlocks`, so default blocks that it lacks follow at its end,
 * and arrangements go back through `onChange` for the caller to keep.
 */
import { View } from 'react-native'
import { ArrangeList } from '@/ui/lists/arrange-list'
import { Text } from '@/ui/text'
import { editedBlocks } from './editor-lists'
import type { OverviewBlockEntry } from './overview-blocks'

type BlockListEditorProps = {
  /**
   * Undefined when the stored configuration has no block list for this audience; `editedBlocks`
   * then starts from the default blocks.
   */
  blocks: readonly OverviewBlockEntry[] | undefined
  onChange: (blocks: OverviewBlockEntry[]) => void
  onOpenSections: (page: string) => void
}

export function BlockListEditor({ blocks, onChange, onOpenSections }: BlockListEditorProps) {
  return (
    <>
      <ArrangeList
        items={editedBlocks(blocks)}
        onChange={onChange}
        row={({ type }) =>
          type === 'native'
            ? { icon: 'layout' }
            : {
                icon: 'plus-square',
                note: 'موقع أقسام مخصصة — يمكن تحريكه بين البلوكات',
                link: {
                  label: 'إضافة وتعديل الأقسام هنا',
                  // Both section places, top and bottom, lead to the same page.
                  onPress: () => onOpenSections('farm_overview'),
                },
              }
        }
      />
      <View>
        <Text weight="semibold">كيف تضيف محتوى مخصصاً؟</Text>
        <Text size={13} color="mutedForeground">
          {
            'اضغط على "إضافة وتعديل الأقسام هنا" بجانب "أقسام مخصصة" لإضافة إعلانات، معلومات، بطاقات KPI، أزرار سريعة... وأي محتوى تريده داخل تبويب الرئيسية.'
          }
        </Text>
      </View>
    </>
  )
}
