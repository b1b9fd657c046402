/*
 * Shows a farm's name and a column of buttons that lead to the other tabs. It takes the name as
 * plain text instead of the farm record, uses no hooks and loads nothing. Pressing a button hands
 * the tab's id to onOpenTab, and the switch itself is left to the caller.
 */
import { StyleSheet, View } from 'react-native'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'

/**
 * `tab` is the id passed to onOpenTab and must match a tab of the page; it is also the React key,
 * so each id may occur once. The buttons appear in this order.
 */
const SHORTCUTS = [
  { tab: 'projects', label: 'المشاريع' },
  { tab: 'daily', label: 'اليومي' },
  { tab: 'care_program', label: 'برنامج الرعاية' },
  { tab: 'tasks', label: 'المهام' },
  { tab: 'equipment', label: 'المعدات' },
  { tab: 'files', label: 'الملفات' },
]

type SafeOverviewProps = { farmName: string; onOpenTab: (id: string) => void }

/** The tab on which a farm opens: it reads nothing but the name, so nothing in it can fail. */
export function SafeOverview({ farmName, onOpenTab }: SafeOverviewProps) {
  // An empty name falls back to a general word for a farm, so the header card never has a blank
  // line there.
  return (
    <TabPage>
      <Card style={styles.card}>
        <Text weight="bold" size={18} color="#1a2e1a" accessibilityRole="header">
          تفاصيل المزرعة - عرض آمن
        </Text>
        <Text weight="semibold" size={16} color="#1a2e1a">
          {farmName || 'مزرعة'}
        </Text>
        <Text size={13} color="#6b7c6b">
          تم فتح تفاصيل المزرعة بالعرض الآمن لمنع الشاشة البيضاء.
        </Text>
      </Card>
      <View style={styles.shortcuts}>
        {SHORTCUTS.map(({ tab, label }) => (
          <Button key={tab} fullWidth label={label} onPress={() => onOpenTab(tab)} />
        ))}
      </View>
    </TabPage>
  )
}

const styles = StyleSheet.create({
  card: { gap: 6, backgroundColor: HUES.white },
  shortcuts: { gap: 10 },
})
