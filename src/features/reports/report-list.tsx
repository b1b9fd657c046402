import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { Column, Row } from '@/ui/layout'
import { RecordList } from '@/ui/record-list'
import { PageSections } from '@/ui/sections/page-sections'
import { Text } from '@/ui/text'
import type { ReportResult, SummaryCard } from './report'

/** So many columns can be read side by side on a phone; a table with more scrolls sideways. */
const FITTING_COLUMNS = 5
const COLUMN_WIDTH = 84
/** What the list keeps free at both its sides. */
const MARGINS = 32

const NO_ROWS = {
  icon: 'file-text',
  title: 'لا توجد بيانات',
  description: 'لم يتم إضافة أي سجلات لهذا التقرير',
} as const

export function ReportList({ report, question }: { report: ReportResult; question: string }) {
  const { summary, headers, items } = report
  const screen = useWindowDimensions().width
  const isWide = items.length > 0 && headers.length > FITTING_COLUMNS
  const width = Math.max(screen, isWide ? headers.length * COLUMN_WIDTH + MARGINS : 0)
  return (
    <ScrollView horizontal keyboardShouldPersistTaps="handled" scrollEnabled={width > screen}>
      <View style={{ width }}>
        <RecordList
          gapless
          question={question}
          list={{ rows: items }}
          empty={NO_ROWS}
          header={
            <Column gap={12}>
              <View style={{ width: screen - MARGINS }}>
                <PageSections page="reports" />
                <Row wrap style={styles.cards}>
                  {summary.map((figure) => (
                    <Figure key={figure.label} {...figure} />
                  ))}
                </Row>
              </View>
              {items.length > 0 ? <Titles headers={headers} /> : null}
            </Column>
          }
          card={({ cells }, index) => (
            <Line headers={headers} cells={cells()} isShaded={index % 2 === 1} />
          )}
        />
      </View>
    </ScrollView>
  )
}

const Figure = ({ label, value, color }: SummaryCard) => (
  <Card
    accessible
    accessibilityLabel={`${label}: ${value}`}
    elevation="none"
    padding={10}
    style={styles.figure}
  >
    <Text
      weight="bold"
      size={20}
      color={color}
      numberOfLines={1}
      adjustsFontSizeToFit
      style={styles.center}
    >
      {value}
    </Text>
    <Text size={12} color="mutedForeground" style={styles.center}>
      {label}
    </Text>
  </Card>
)

const Titles = ({ headers }: { headers: string[] }) => (
  <View style={[styles.line, styles.titles]}>
    {headers.map((title) => (
      <Text
        key={title}
        weight="bold"
        size={11}
        color="primary"
        numberOfLines={1}
        adjustsFontSizeToFit
        style={styles.cell}
      >
        {title}
      </Text>
    ))}
  </View>
)

type LineProps = { headers: string[]; cells: string[]; isShaded: boolean }

const Line = ({ headers, cells, isShaded }: LineProps) => (
  <View
    accessible
    accessibilityLabel={cells.map((text, column) => `${headers[column]}: ${text}`).join('، ')}
    style={[styles.line, isShaded && styles.shaded]}
  >
    {cells.map((text, column) => (
      <Text key={column} size={11} numberOfLines={2} style={styles.cell}>
        {text}
      </Text>
    ))}
  </View>
)

const styles = StyleSheet.create({
  cards: { alignItems: 'stretch' },
  figure: { flexBasis: '40%', flexGrow: 1 },
  center: { textAlign: 'center' },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 44, paddingVertical: 4 },
  titles: { minHeight: 36, backgroundColor: Colors.light.primaryLight },
  shaded: { backgroundColor: Colors.light.muted },
  // The browser would turn «3 / 6» against its title, having no letter to go by.
  cell: { flex: 1, textAlign: 'center', writingDirection: 'rtl' },
})
