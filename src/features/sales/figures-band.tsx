/*
 * Draws the band of sales totals: three revenue tiles, two rows that scroll sideways, and a bar
 * that sets this month against the last. The component's props are the record lists themselves;
 * they go through `computeSalesFigures` on each render, and the results are turned into text
 * before they reach `Tile` and `Chip`. An undefined figure stands for one that is not known, and
 * has to stay distinct from zero all the way to the text.
 */
import type { ReactNode } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'
import { valueTexts } from '@/features/contracts'
import { leftToRight } from '@/lib/text/left-to-right'
import { Colors, HUES } from '@/ui/colors'
import { CURRENCY_LABEL, getCurrencySymbol } from '@/lib/currencies'
import { formatFigure, formatMoney, formatQuantity } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Icon, type IconName } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'
import { WayBack } from '@/ui/bars/way-back'
import { computeSalesFigures, type SalesFigures, type SalesLists } from './sales-figures'

/**
 * Also the colour of the comparison bar when it reaches 100.
 */
const RISE = '#86efac'
const FALL = '#fca5a5'
const GLASS = 'rgba(255, 255, 255, 0.14)'
const UNKNOWN = '—'

/**
 * The test is for undefined and not for a falsy value, so a count of 0 is shown as a number and
 * only an unknown one becomes a dash.
 */
const count = (figure?: number) => (figure === undefined ? UNKNOWN : formatFigure(figure))
const dollars = (amount?: number) =>
  amount === undefined ? UNKNOWN : formatMoney(amount, CURRENCY_LABEL)

/** The figures above the sales lists. If a list could not be read, its figures are dashes. */
export function FiguresBand(lists: SalesLists) {
  const figures = computeSalesFigures(lists)
  // `wonRate` gets no default, so that an unknown rate shows a bare dash without a percent sign.
  // Missing contract revenue falls back to an empty list, and its chips are left out rather than
  // dashed.
  const { wonRate, contractRevenueByCcy = [] } = figures
  // The contract value can take several tiles, one for each text from `valueTexts`, or a single
  // dash if the contracts are missing. In the chips for paid amounts, SAR is written with its
  // symbol and other currencies with their code.
  return (
    <Column gap={10} style={styles.band}>
      <Row style={styles.inset}>
        <WayBack color="headerForeground" />
        <Heading title="المبيعات والمتابعة" color={HUES.white} />
      </Row>
      <View style={[styles.inset, styles.revenue]}>
        <Tile large caption="هذا الشهر" value={dollars(figures.thisMonthRevenue)}>
          <Trend percent={figures.monthTrend} />
        </Tile>
        <Tile large caption="الشهر الماضي" value={dollars(figures.lastMonthRevenue)} />
        <Tile large caption="إجمالي الإيرادات" value={dollars(figures.totalRevenue)} />
      </View>
      <ScrollingRow>
        <Tile caption="فرص مفتوحة" value={count(figures.openCrm)} />
        <Tile caption="صفقات مغلقة" value={count(figures.closedCrm)} />
        <Tile caption="معدل التحويل" value={wonRate === undefined ? UNKNOWN : `${wonRate}%`} />
        <Tile caption="عقود سارية" value={count(figures.contractsActive)} />
        {(lists.contracts ? valueTexts(lists.contracts) : [UNKNOWN]).map((value, index) => (
          <Tile key={index} caption="إجمالي قيمة العقود" value={value} />
        ))}
      </ScrollingRow>
      <ScrollingRow>
        <Chip icon="trending-up" caption="خط أنابيب CRM" value={dollars(figures.crmPipeline)} />
        <Chip icon="tag" caption="عروض معلقة" value={count(figures.pendingOffers)} />
        <Chip
          icon="dollar-sign"
          caption="قيمة العروض المعلقة"
          value={dollars(figures.pendingOffersValue)}
        />
        {contractRevenueByCcy.map(({ code, paid }) => (
          <Chip
            key={code}
            icon="file-text"
            caption={`إيراد عقود (${code})`}
            value={formatQuantity(paid, code === 'SAR' ? getCurrencySymbol(code) : code)}
          />
        ))}
        <Chip icon="layers" caption="إجمالي السجلات" value={count(figures.records)} />
      </ScrollingRow>
      <Comparison {...figures} />
    </Column>
  )
}

/**
 * The inset belongs to the scrolled content and not to the frame, so tiles can slide up to the
 * edges of the band while the first one still lines up with the rest.
 */
const ScrollingRow = ({ children }: { children: ReactNode }) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    contentContainerStyle={[styles.inset, styles.sideways]}
  >
    {children}
  </ScrollView>
)

/**
 * `value` is finished text, so `Tile` and `Chip` need not tell a dash from a number.
 */
type Figure = { caption: string; value: string }

/**
 * Caption and value form one accessible element and are read together, caption first. The children
 * stand outside it, so a trend keeps its own text for screen readers. A large tile shrinks its
 * value to fit one line, because three of them share the width.
 */
const Tile = ({
  caption,
  value,
  large,
  children,
}: Figure & { large?: boolean; children?: ReactNode }) => (
  <View style={[styles.tile, large && styles.large]}>
    <View accessible accessibilityLabel={`${caption}: ${value}`}>
      <Text
        weight="bold"
        size={large ? 16 : 14}
        color={HUES.white}
        numberOfLines={1}
        adjustsFontSizeToFit={large}
        style={styles.center}
      >
        {value}
      </Text>
      <Text size={11} color={HUES.white} numberOfLines={1} style={styles.center}>
        {caption}
      </Text>
    </View>
    {children}
  </View>
)

/**
 * The value is drawn before the caption, but the accessibility label puts the caption first, as in
 * `Tile`.
 */
const Chip = ({ icon, caption, value }: Figure & { icon: IconName }) => (
  <Row accessible accessibilityLabel={`${caption}: ${value}`} gap={6} style={styles.chip}>
    <Icon name={icon} size={13} color={HUES.white} />
    <Text weight="bold" size={12} color={HUES.white}>
      {value}
    </Text>
    <Text size={11} color={HUES.white}>
      {caption}
    </Text>
  </Row>
)

function Trend({ percent }: { percent?: number }) {
  // Covers both an unknown trend and one of 0, which has no direction to show.
  if (!percent) return null
  // Only the plus has to be added, since a negative number brings its own sign: 12 gives '+12%'
  // and -8 gives '-8%'.
  const rises = percent > 0
  const color = rises ? RISE : FALL
  return (
    <Row gap={4} style={styles.trend}>
      <Icon name={rises ? 'trending-up' : 'trending-down'} size={12} color={color} />
      <Text weight="bold" size={11} color={color}>
        {leftToRight(`${rises ? '+' : ''}${percent}%`)}
      </Text>
    </Row>
  )
}

function Comparison({ thisMonthRevenue, lastMonthRevenue = 0, reached = 0 }: SalesFigures) {
  // Without revenue last month there is nothing to compare with. The default of 0 sends an unknown
  // amount the same way, so the dash from `dollars` can't appear below.
  if (lastMonthRevenue <= 0) return null
  // `reached` is a percentage: it is printed as it is and fills the bar against 100, so 75 fills
  // three quarters.
  return (
    <Column gap={4} style={styles.inset}>
      <Row wrap gap={0} style={styles.apart}>
        <Text size={11} color={HUES.white}>
          {`مقارنة بالشهر الماضي ${leftToRight(`${reached}%`)}`}
        </Text>
        <Text size={11} color={HUES.white}>
          {`${formatFigure(thisMonthRevenue)} / ${dollars(lastMonthRevenue)}`}
        </Text>
      </Row>
      <ProgressBar
        value={reached}
        max={100}
        color={reached === 100 ? RISE : HUES.white}
        bgColor={GLASS}
      />
    </Column>
  )
}

/**
 * `large` comes after `tile` in the style array, so its horizontal padding of 4 replaces the 10
 * and leaves more room for the amount.
 */
const styles = StyleSheet.create({
  band: { paddingVertical: 12, borderRadius: 16, backgroundColor: Colors.light.headerBackground },
  inset: { paddingHorizontal: 12 },
  revenue: { flexDirection: 'row', gap: 8 },
  sideways: { gap: 8 },
  tile: {
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: Colors.radius,
    backgroundColor: GLASS,
  },
  large: { flex: 1, paddingHorizontal: 4 },
  chip: { paddingHorizontal: 10, paddingVertical: 4, borderRadius: 999, backgroundColor: GLASS },
  center: { textAlign: 'center' },
  trend: { justifyContent: 'center' },
  apart: { justifyContent: 'space-between' },
})
