/*
 * Shows the uploaded media as cards in a RecordList, below a title with a refresh button. What
 * useAllAppMedia returns is split up: `media` becomes the rows, `refreshing` drives the button's
 * spinner, and the rest is handed on as the list's state. Deletion runs beside it through
 * useMediaDeletion, which gives the list its busy state and each deletable card its press handler.
 */
import { StyleSheet } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import { useAllAppMedia } from '@/lib/sections'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { reportFailure } from '@/ui/sheets/dialogs'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { Text } from '@/ui/text'
import { formatBytes } from './media-item'
import { rowsOf, SourceBadge, Thumbnail, useMediaDeletion } from './media-parts'

/** The media library as a tab of the sections manager. Files of farms can't be deleted here. */
export function MediaTab() {
  // `list` keeps all that isn't named here, including the `refresh` that the button calls, so
  // whatever else the hook returns reaches RecordList unless it is taken out here.
  const { media, refreshing, ...list } = useAllAppMedia()
  const { deletionOf, isBusy } = useMediaDeletion('حذف الوسيط', 'فشل حذف الملف')
  return (
    <>
      <ScreenTitle title="مكتبة الوسائط">
        <Button
          label="تحديث"
          size="sm"
          variant="outline"
          loading={refreshing}
          onPress={() => reportFailure(list.refresh())}
        />
      </ScreenTitle>
      <RecordList
        list={{ ...list, rows: rowsOf(media), isBusy }}
        empty={{ icon: 'image', title: 'لا توجد وسائط مرفوعة' }}
        card={({ item }) => {
          // One value decides whether the trash button is drawn and what it does. For a source
          // other than 'cms' it is false, deletionOf isn't called and the card has no button.
          const askToDelete = item.source === 'cms' && deletionOf(item)
          // A size of 0 makes the first fact false instead of a text, so no "0" size is passed on
          // as if it were known.
          return (
            <Card padding={10} role="group" aria-label={item.name}>
              <Row gap={12}>
                <Thumbnail item={item} style={styles.thumbnail} />
                <Column grow gap={2}>
                  <Text weight="semibold" numberOfLines={1}>
                    {item.name}
                  </Text>
                  <SourceBadge item={item} />
                  <Facts
                    size={12}
                    facts={[
                      { text: item.size > 0 && leftToRight(formatBytes(item.size)) },
                      { text: item.context },
                    ]}
                  />
                </Column>
                {askToDelete ? (
                  <IconButton
                    icon="trash-2"
                    color="danger"
                    label={`حذف ${item.name}`}
                    onPress={askToDelete}
                  />
                ) : null}
              </Row>
            </Card>
          )
        }}
      />
    </>
  )
}

const styles = StyleSheet.create({ thumbnail: { width: 72, height: 72 } })
