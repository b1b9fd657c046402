/*
 * Shows a switch for each type of notification, once for push messages and once for e-mail. The
 * two exported screens differ only in their texts and in the table they name. `PreferencesScreen`
 * hands that table to `usePreferences`, which supplies the state of each switch and saves its
 * changes.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { FailureLine } from '@/ui/states/failure-line'
import { Row, Screen } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { Switch } from '@/ui/fields/switch'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { TitleBar } from '@/ui/bars/title-bar'
import { PREFERENCE_TYPE_LABELS, type PreferenceTable, usePreferences } from './preferences'

/**
 * `flag` goes with the table name: the e-mail screen below pairs its own table with another flag,
 * so the two must be changed together.
 */
export const NotificationSettingsScreen = () => (
  <PreferencesScreen
    table={{ name: 'notification_preferences', flag: 'push_enabled' }}
    title="إشعارات التطبيق"
    caption="اختر أنواع الإشعارات التي تريد استلامها"
  />
)

export const EmailPreferencesScreen = () => (
  <PreferencesScreen
    table={{ name: 'email_preferences', flag: 'email_enabled', isDated: true }}
    title="إعدادات البريد الإلكتروني"
    caption="اختر أنواع الإشعارات التي تريد استقبالها عبر البريد الإلكتروني."
  />
)

/**
 * `caption` stands above the switches and is hidden while the choices load.
 */
type PreferencesScreenProps = { table: PreferenceTable; title: string; caption: string }

function PreferencesScreen({ table, title, caption }: PreferencesScreenProps) {
  // Saving is tracked for each type, so only the switch being saved is locked and gets a spinner;
  // the others stay usable. `error` serves only as a sign that loading failed: the user sees a
  // fixed sentence with a retry, and the switches remain below it.
  const { loading, error, refresh, isOn, isSaving, toggle } = usePreferences(table)
  return (
    <Screen>
      <TitleBar title={title} />
      {loading ? (
        <LoadingSpinner />
      ) : (
        <TabPage>
          <Text color="mutedForeground">{caption}</Text>
          <FailureLine text={error && 'تعذّر تحميل اختياراتك المحفوظة'} onRetry={refresh} />
          <Card padding={0}>
            {Object.entries(PREFERENCE_TYPE_LABELS).map(([type, label], index) => (
              <Row key={type} style={[styles.row, index > 0 && styles.parted]}>
                <View style={styles.label}>
                  <Text>{label}</Text>
                </View>
                {isSaving(type) ? <ActivityIndicator color={Colors.light.primary} /> : null}
                <Switch
                  label={label}
                  value={isOn(type)}
                  disabled={isSaving(type)}
                  onChange={(value) => void toggle(type, value)}
                />
              </Row>
            ))}
          </Card>
        </TabPage>
      )}
    </Screen>
  )
}

/**
 * `parted` draws its line above a row and is skipped for the first, so lines appear only between
 * rows. The label's `flex` pushes the spinner and the switch to the end of the row.
 */
const styles = StyleSheet.create({
  row: { minHeight: 52, paddingHorizontal: 16 },
  parted: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: Colors.light.border },
  label: { flex: 1 },
})
