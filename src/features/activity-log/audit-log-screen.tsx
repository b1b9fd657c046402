/*
 * Lists the audit log for admin-like roles, newest entry first, in pages of 30. `readEntries`
 * fetches one page, `usePagedRecords` collects the pages, and the list draws each row as an
 * `EntryCard`. Other roles get a notice instead, and for them, as in support mode, reading is
 * switched off.
 */
import { StyleSheet, View } from 'react-native'
import { labelOf } from '@/lib/labels'
import { usePagedRecords } from '@/lib/records'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { getSupabase } from '@/lib/supabase'
import { useSupportMode } from '@/lib/support-mode'
import { answerOf } from '@/lib/tables/answer-of'
import { ACTION_LABELS, ENTITY_LABELS } from '@/lib/audit-labels'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { Colors, HUES } from '@/ui/colors'
import { Column, Row, Screen } from '@/ui/layout'
import { NotAllowed } from '@/ui/states/not-allowed'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { Text } from '@/ui/text'
import { timeAgo } from '@/ui/time-ago'

/**
 * The fields must match the columns named in `readEntries`: the type is only asserted there, so a
 * column missing from the select would be undefined at run time.
 */
type AuditLogEntry = {
  id: string
  user_name: string | null
  action: string
  entity_type: string
  entity_label: string | null
  created_at: string
}

/**
 * Keyed by the raw action. An action that is missing here still shows, in the muted colour.
 */
const ACTION_COLORS: Record<string, string> = {
  create: HUES.green,
  update: HUES.azure,
  delete: HUES.red,
  login: HUES.violet,
  logout: HUES.grey,
  archive: HUES.darkAmber,
  restore: HUES.cyan,
  livestock_sale: HUES.darkAmber,
}

const PAGE = 30

/**
 * `range` includes both ends, hence the -1: page 0 asks for rows 0 to 29, page 1 for 30 to 59.
 * Sorting by `id` as well gives entries with the same time a fixed order, without which a row
 * could repeat or go missing between pages.
 */
async function readEntries(page: number) {
  const { data } = await answerOf(
    getSupabase()
      .from('audit_logs')
      .select<string, AuditLogEntry>('id, user_name, action, entity_type, entity_label, created_at')
      .order('created_at', { ascending: false })
      .order('id', { ascending: false })
      .range(page * PAGE, (page + 1) * PAGE - 1),
  )
  // A full page is taken to mean that more may follow. With exactly 60 entries, a third read
  // returns nothing and ends the list.
  return { rows: data, hasMore: data.length === PAGE }
}

export function AuditLogScreen() {
  const isAllowed = isAdminLike(useAuth().role)
  const { isSupportMode } = useSupportMode()
  const log = usePagedRecords({
    key: ['audit-log'],
    page: readEntries,
    enabled: isAllowed && !isSupportMode,
    fallback: 'فشل تحميل سجل النشاط',
  })
  return (
    <Screen>
      <ScreenTitle title="سجل النشاط" />
      {isAllowed ? (
        <RecordList
          list={{ ...log, notInSupportMode: isSupportMode }}
          empty={{
            icon: 'activity',
            title: 'لا يوجد سجل نشاط',
            description: 'ستظهر هنا جميع العمليات التي تتم في النظام',
          }}
          card={(entry) => <EntryCard entry={entry} />}
        />
      ) : (
        <NotAllowed description="هذه الشاشة للمديرين فقط" />
      )}
    </Screen>
  )
}

function EntryCard({ entry }: { entry: AuditLogEntry }) {
  const color = ACTION_COLORS[entry.action] ?? Colors.light.mutedForeground
  // Dropping empty parts avoids a dangling colon when the entry has no label.
  const title = [labelOf(ENTITY_LABELS, entry.entity_type), entry.entity_label]
    .filter(Boolean)
    .join(': ')
  return (
    <Card padding={12} role="group" aria-label={title}>
      <Row gap={10}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Column grow gap={2}>
          <Row>
            <Text weight="semibold" style={styles.start}>
              {title}
            </Text>
            <Badge size="sm" color={color} label={labelOf(ACTION_LABELS, entry.action)} />
          </Row>
          <Row>
            <Text size={12} color="mutedForeground" style={styles.start}>
              {entry.user_name ?? 'مستخدم غير معروف'}
            </Text>
            <Text size={12} color="mutedForeground">
              {timeAgo(entry.created_at)}
            </Text>
          </Row>
        </Column>
      </Row>
    </Card>
  )
}

const styles = StyleSheet.create({
  dot: { width: 10, height: 10, borderRadius: 5 },
  start: { flex: 1 },
})
