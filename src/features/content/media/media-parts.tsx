/*
 * Provides the parts that a media list is built from: rows with keys, deletion with a question
 * first, the source badge and the thumbnail. Deletion runs through `useAppMedia`, while the look
 * of a thumbnail follows from the file's MIME type.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { ADMIN_ROLES } from '@/lib/roles'
import { type MediaItem, mediaKey, useAppMedia } from '@/lib/sections'
import { useMayManage } from '@/lib/use-may-manage'
import { Badge } from '@/ui/badge'
import { Colors, HUES } from '@/ui/colors'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { Picture } from '@/ui/photos/picture'
import { Text } from '@/ui/text'
import { documentLook, isImage } from './media-item'

/**
 * The list needs an `id` for each row; the library screen compares its selection with the same
 * key.
 */
export const rowsOf = (media: MediaItem[]) => media.map((item) => ({ id: mediaKey(item), item }))

/** `deletionOf` returns the action that asks and deletes a file, if this person may delete it. */
export function useMediaDeletion(title: string, failure: string) {
  const mayDelete = useMayManage(ADMIN_ROLES)
  const { deleteMedia } = useAppMedia()
  // Gives undefined without the right to delete, and for a file that is neither 'cms' nor tied to
  // a farm, so the card can leave out its button. The returned function only opens the dialog; the
  // deletion starts once it is confirmed.
  const deletionOf = (item: MediaItem) =>
    mayDelete && (item.source === 'cms' || item.farmId)
      ? () =>
          platformConfirm(
            title,
            `هل تريد حذف "${item.name}"؟`,
            () => reportFailure(deleteMedia.run(item), failure),
            'حذف',
            true,
          )
      : undefined
  return { deletionOf, isBusy: deleteMedia.isRunning }
}

export const SourceBadge = ({ item }: { item: MediaItem }) => (
  <Badge
    size="sm"
    label={item.sourceLabel}
    color={item.source === 'cms' ? 'primary' : HUES.darkAmber}
  />
)

/** The picture itself, or an icon for the kind of document. */
export function Thumbnail({ item, style }: { item: MediaItem; style: StyleProp<ViewStyle> }) {
  // A file without a MIME type isn't taken for an image, so it gets the general file icon and
  // label.
  const { icon, label } = documentLook(item.mimeType)
  return (
    <View style={[styles.frame, style]}>
      {isImage(item) ? (
        <Picture
          uri={item.url}
          alt=""
          accessible={false}
          contentFit="cover"
          style={StyleSheet.absoluteFill}
          fallback={<Icon name="image" size={28} color="mutedForeground" />}
        />
      ) : (
        <>
          <Icon name={icon} size={28} color="mutedForeground" />
          <Text weight="semibold" size={12} color="mutedForeground">
            {label}
          </Text>
        </>
      )}
    </View>
  )
}

/**
 * The picture fills the frame absolutely and adds no height, so the caller's `style` has to set
 * one. `overflow` clips the picture to the rounded corners.
 */
const styles = StyleSheet.create({
  frame: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: Colors.radius - 2,
    backgroundColor: Colors.light.muted,
  },
})
