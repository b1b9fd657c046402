/*
 * Shows one report at a time under a bar of tabs, with date fields if it takes a range and a
 * button that shares it as text. The selected tab and the typed range make up the key under which
 * `useRecord` reads through `loadReport`. Its data, its error or the lack of both decides what is
 * drawn below. In support mode reading is switched off and a notice is shown instead.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { useRecord } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { useDebounced } from '@/lib/async/use-debounced'
import { useSupportMode } from '@/lib/support-mode'
import { shareLongText } from '@/platform/share'
import { Button } from '@/ui/button'
import { ErrorState } from '@/ui/states/error-state'
import { Icon } from '@/ui/icon'
import { Screen } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { NotInSupportMode } from '@/ui/states/not-in-support-mode'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { TabBar } from '@/ui/bars/tab-host'
import { loadReport, reportsFor } from './catalogue'
import { DateRangeRow } from './date-range-row'
import { exportText } from './export-text'
import { NO_RANGE, type ReportResult } from './report'
import { ReportList } from './report-list'

export function ReportsScreen() {
  const [selected, setSelected] = useState('farms')
  const [typedRange, setTypedRange] = useState(NO_RANGE)
  const { isSupportMode } = useSupportMode()
  const reports = reportsFor(useAuth().role)
  // The selected report may be missing from the role's list, and then the first one is shown.
  const definition = reports.find(({ id }) => id === selected) ?? reports[0]!
  // The typed range outlives a visit to a report without dates and applies again on the next dated
  // one. `isTyping` compares with `NO_RANGE` by identity, so a copy of it won't do: undated
  // reports and a cleared range load without the wait.
  const range = definition.hasDateFilter ? typedRange : NO_RANGE
  // The first digit of «12» already makes a date, for which nobody wants a report.
  const isTyping = useDebounced(typedRange, 500) !== typedRange && range !== NO_RANGE

  // Holds the range in use, not the typed one, so an undated report keeps one key whatever was
  // typed.
  const key = ['report', definition.id, range.dateFrom, range.dateTo]
  const { data, error, refresh } = useRecord({
    key,
    read: ({ signal }) => loadReport(definition, { ...range, signal }),
    enabled: !isSupportMode && !isTyping,
    fallback: 'فشل تحميل التقرير',
    everyVisit: true,
    everyMinute: true,
  })

  // This return must stay below the hooks, as React needs the same hooks to run on each render.
  if (isSupportMode) {
    return (
      <Screen>
        <ScreenTitle title="التقارير" />
        <NotInSupportMode />
      </Screen>
    )
  }

  const handleExport = (report: ReportResult) =>
    shareLongText({ title: report.exportTitle, message: exportText(report, range) })

  // Data is checked before the error, so an error shows only while there is no report to draw.
  return (
    <Screen>
      <ScreenTitle title="التقارير">
        <View style={styles.export}>
          {data ? (
            <Button
              label="تصدير"
              variant="outline"
              size="sm"
              icon={<Icon name="share-2" size={15} color="primary" />}
              onPress={() => void handleExport(data)}
            />
          ) : null}
        </View>
      </ScreenTitle>
      <TabBar tabs={reports} selected={definition.id} onSelect={setSelected} />
      {definition.hasDateFilter ? (
        <DateRangeRow range={typedRange} onChange={setTypedRange} onApply={refresh} />
      ) : null}
      {data ? (
        <ReportList report={data} filterKey={key.join(' ')} />
      ) : error ? (
        <ErrorState description={error} onRetry={refresh} />
      ) : (
        <LoadingSpinner />
      )}
    </Screen>
  )
}

// As high without the button, so that the tabs don't move when it appears.
const styles = StyleSheet.create({ export: { minHeight: 36 } })
