/*
 * Shows the diagnostic log in a modal page with buttons to export, clear and close it. The page
 * reads the log once when it mounts and keeps the entries in its own state, newest first, so
 * events logged later don't appear until it is mounted again. The exports don't use that state:
 * they read the log themselves and keep its stored order.
 */
import { useEffect, useState } from 'react'
import {
  FlatList,
  Modal,
  Platform,
  Pressable,
  StyleSheet,
  View,
  type ViewProps,
} from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { clearLogs, type DiagnosticLogEntry, getLogs } from '@/lib/log'
import { Text } from '@/ui/text'
import { useSingleRun } from '@/ui/use-single-run'
import { exportLogAsPdf, exportLogAsText } from './export-log'

type DebugLogViewerProps = { visible: boolean; onClose: () => void }

/** The diagnostic log for support, in English and from left to right. */
export function DebugLogViewer({ visible, onClose }: DebugLogViewerProps) {
  // `onRequestClose` answers the back button of Android, which would otherwise do nothing while
  // the modal is open.
  return (
    <Modal visible={visible} animationType="slide" statusBarTranslucent onRequestClose={onClose}>
      <LogPage onClose={onClose} />
    </Modal>
  )
}

/** The browser takes the direction from the element's `dir`, Android from its style. */
const directionProps: ViewProps =
  Platform.OS === 'web' ? ({ dir: 'ltr' } as ViewProps) : { style: { direction: 'ltr' } }

function LogPage({ onClose }: { onClose: () => void }) {
  const insets = useSafeAreaInsets()
  const [entries, setEntries] = useState<DiagnosticLogEntry[]>([])
  // Tells a log that was just emptied from one that had no entries or is still being read: the
  // title shows 0 in all three cases.
  const [cleared, setCleared] = useState(false)
  // Each export has its own run state, so a PDF in the making disables the PDF button but leaves
  // TXT usable.
  const textExport = useSingleRun(exportLogAsText)
  const pdfExport = useSingleRun(exportLogAsPdf)

  // The log comes oldest first. `reverse` turns the array round in place before it becomes state,
  // so the newest entry is at the top.
  useEffect(() => {
    void getLogs().then((logs) => setEntries(logs.reverse()))
  }, [])

  // The list empties at once, without waiting for `clearLogs` to end.
  const clear = () => {
    void clearLogs()
    setEntries([])
    setCleared(true)
  }

  // The `style` after the spread replaces the one in `directionProps`, so that one is repeated
  // inside the array; on the web it is undefined, which a style array ignores. List keys count
  // from the end: of three entries the newest, at place 0, has the key "3" and the oldest "1".
  return (
    <View
      {...directionProps}
      style={[
        directionProps.style,
        styles.page,
        { paddingTop: insets.top, paddingBottom: insets.bottom },
      ]}
    >
      <View style={styles.header}>
        <Text weight="bold" size={12} color="#f9fafb" style={[styles.mono, styles.title]}>
          Debug Logs ({entries.length})
        </Text>
        <HeaderButton
          label="TXT"
          color="#15803d"
          busy={textExport.running}
          onPress={textExport.run}
        />
        <HeaderButton
          label="PDF"
          color="#7e22ce"
          busy={pdfExport.running}
          onPress={pdfExport.run}
        />
        <HeaderButton label="Clear" color="#b91c1c" onPress={clear} />
        <HeaderButton label="Close" color="#4b5563" onPress={onClose} />
      </View>
      {cleared && (
        <Text size={12} color="#9ca3af" style={[styles.mono, styles.cleared]}>
          Logs cleared.
        </Text>
      )}
      <FlatList
        data={entries}
        keyExtractor={(_, place) => String(entries.length - place)}
        initialNumToRender={30}
        maxToRenderPerBatch={30}
        renderItem={({ item, index }) => <LogRow entry={item} shaded={index % 2 === 1} />}
      />
    </View>
  )
}

type HeaderButtonProps = { label: string; color: string; busy?: boolean; onPress: () => void }

/**
 * A busy button shows dots but keeps its label for screen readers, which also hear that it is
 * busy.
 */
function HeaderButton({ label, color, busy = false, onPress }: HeaderButtonProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ busy, disabled: busy }}
      disabled={busy}
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: color, opacity: busy || pressed ? 0.6 : 1 },
      ]}
    >
      <Text weight="bold" size={11} color="#ffffff" style={styles.mono}>
        {busy ? '...' : label}
      </Text>
    </Pressable>
  )
}

/**
 * The first match wins: `LOADING_TIMEOUT` fits both patterns and becomes red, while `APP_START`
 * fits neither and becomes green. Case counts, and a word may stand anywhere in the tag.
 */
const tagColor = (tag: string) =>
  /ERROR|EXCEPTION|CAUGHT|REJECT|TIMEOUT/.test(tag)
    ? '#f87171'
    : /REDIRECT|LOADING|FULLSCREEN/.test(tag)
      ? '#fbbf24'
      : '#86efac'

/**
 * The slice keeps the time of an ISO timestamp: `2026-03-05T07:00:00.123Z` becomes `07:00:00.123`,
 * still in UTC. Long data is cut after two lines here, but is whole in the exports.
 */
function LogRow({ entry, shaded }: { entry: DiagnosticLogEntry; shaded: boolean }) {
  return (
    <View style={[styles.row, shaded && styles.shaded]}>
      <View style={styles.event}>
        <Text size={10} color="#9ca3af" style={styles.mono}>
          {entry.ts.slice(11, 23)}
        </Text>
        <Text
          size={11}
          color={tagColor(entry.tag)}
          numberOfLines={1}
          style={[styles.mono, styles.tag]}
        >
          {entry.tag}
        </Text>
      </View>
      {entry.data !== undefined && (
        <Text size={10} color="#d1d5db" numberOfLines={2} style={styles.mono}>
          {entry.data}
        </Text>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#0a0f0a' },
  header: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6, padding: 12 },
  title: { flexGrow: 1 },
  button: { paddingHorizontal: 8, paddingVertical: 8, borderRadius: 6 },
  mono: { fontFamily: 'monospace' },
  cleared: { paddingHorizontal: 12, paddingBottom: 8 },
  row: { paddingHorizontal: 12, paddingVertical: 6, gap: 2 },
  shaded: { backgroundColor: '#141b14' },
  event: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  tag: { flex: 1 },
})
