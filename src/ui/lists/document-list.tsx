/*
 * Shows stored files as rows of a titled card, with their number behind the title. A row's text
 * passes through `lineOf`, its date through `formatDate`, and its buttons open the file's address
 * or hand its name to the owner. Nothing is stored here, so a deleted file stays in view until the
 * owner passes other `documents`.
 */
import { StyleSheet, View } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import { shownName, type StoredFile } from '@/lib/text/stored-files'
import { openWebAddress } from '@/lib/web-addresses'
import { Colors, QUIET_INK } from '../colors'
import { formatDate } from '../format'
import { Icon } from '../icon'
import { IconButton } from '../icon-button'
import { Text } from '../text'
import { TitledCard } from '../titled-card'

type DocumentListProps = {
  title?: string
  /**
   * The names are the rows' keys, so each may occur only once. An empty array still shows the
   * card, with (0) in its title.
   */
  documents: StoredFile[]
  /**
   * Gets the stored `name`, not the decoded one that people read. It runs on the first press,
   * without a question. If it is missing, no row has a delete button.
   */
  onDelete?: (name: string) => void
}

/** `shownName` decodes names with Arabic letters. Any other name is in Latin letters. */
const lineOf = (name: string) => (shownName(name) === name ? leftToRight(name) : shownName(name))

export function DocumentList({ title = 'الملفات', documents, onDelete }: DocumentListProps) {
  return (
    <TitledCard icon="folder" title={`${title} (${documents.length})`}>
      {documents.map(({ name, url, updated_at }) => (
        <View key={name} style={styles.row}>
          <Icon name="file-text" size={20} color="primary" />
          <View style={styles.texts}>
            {/* A Latin name begins with its upload's time: on one line, little else would show. */}
            <Text numberOfLines={3}>{lineOf(name)}</Text>
            {updated_at ? (
              <Text size={12} color={QUIET_INK}>
                {formatDate(updated_at)}
              </Text>
            ) : null}
          </View>
          {url ? (
            <IconButton
              icon="external-link"
              color="primary"
              label={`فتح ${shownName(name)}`}
              onPress={() => void openWebAddress(url)}
            />
          ) : null}
          {onDelete ? (
            <IconButton
              icon="trash-2"
              color="destructive"
              label={`حذف ${shownName(name)}`}
              onPress={() => onDelete(name)}
            />
          ) : null}
        </View>
      ))}
    </TitledCard>
  )
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingVertical: 6,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: Colors.light.border,
  },
  texts: { flex: 1, gap: 2 },
})
