/*
 * Puts together the full report of a farm, from title and badges through land, projects and money
 * to infrastructure and notes. ReportsTab groups the projects once and gives the same groups to
 * the summary and to the category cards, so their counts agree. Other cards take the farm or the
 * plain project list and work out their own figures. Parts without data are mostly left out, but
 * the land and project summaries stay.
 */
import { StyleSheet, View } from 'react-native'
import {
  type Farm,
  type FarmInfrastructure,
  type FarmProject,
  farmTypeOf,
} from '@/features/farm-records'
import { MoneyCard } from '@/features/finance'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { DetailRows } from '@/ui/detail-row'
import { formatDate } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { PageSections } from '@/ui/sections/page-sections'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { FarmBadges } from '../farm-badges'
import { CategoryCard } from './category-card'
import { LandCard } from './land-card'
import { ProjectsSummaryCard } from './projects-summary-card'
import { reportCategories } from './report-categories'
import { REPORT_COLORS } from './report-colors'
import { farmRows, infrastructureRows } from './report-rows'

type ReportsTabProps = {
  farm: Farm
  projects: FarmProject[]
  /**
   * null means that there is no infrastructure record, and its card is then left out.
   */
  infrastructure: FarmInfrastructure | null
}

/** Everything about a farm on one page, to read and not to change. */
export function ReportsTab({ farm, projects, infrastructure }: ReportsTabProps) {
  // Found once from the farm's currency and shared by the category cards and the money card, so
  // both show amounts with the same symbol.
  const symbol = getCurrencySymbol(farm.currency)
  // Each entry has its own `projects` list, which may be empty. The summary needs the empty ones
  // for its tiles of 0; the cards further down skip them.
  const categories = reportCategories(projects)
  // The date under the farm's name is the moment of drawing, not a date stored with the farm. Each
  // CategoryCard gets the farm's id because it loads the project summaries itself, while its
  // projects come ready in `category`. MoneyCard receives the full project list, so projects
  // outside the report categories reach it too.
  return (
    <TabPage>
      <PageSections page="farm_reports" farmType={farmTypeOf(farm.flow_type)} />
      <View style={styles.title}>
        <Text size={36}>🌻</Text>
        <Text weight="bold" size={20} color="primary" accessibilityRole="header">
          تقرير الحصاد الشامل
        </Text>
        <Text weight="semibold" size={16} style={styles.center}>
          {farm.name}
        </Text>
        <Text size={13} color="mutedForeground">
          {formatDate(new Date())}
        </Text>
        <FarmBadges farm={farm} />
      </View>
      <Card>
        <Heading title="🌿 معلومات المزرعة" color={REPORT_COLORS.leaf} />
        <DetailRows rows={farmRows(farm)} />
      </Card>
      <LandCard farm={farm} projects={projects} />
      <ProjectsSummaryCard projects={projects} categories={categories} />
      {categories.map((category) =>
        category.projects.length > 0 ? (
          <CategoryCard
            key={category.key}
            farmId={farm.id}
            category={category}
            currencySymbol={symbol}
          />
        ) : null,
      )}
      <MoneyCard farmId={farm.id} projects={projects} currencySymbol={symbol} />
      {infrastructure ? (
        <Card>
          <Heading title="🏚️ تفاصيل البنية التحتية" color={REPORT_COLORS.stone} />
          <DetailRows rows={infrastructureRows(infrastructure)} />
        </Card>
      ) : null}
      {farm.notes ? (
        <Card style={styles.notes}>
          <Heading title="📝 ملاحظات" color={REPORT_COLORS.stone} />
          <Text>{withNumbersInOrder(farm.notes)}</Text>
        </Card>
      ) : null}
    </TabPage>
  )
}

/**
 * The title block has the same padding, radius and background as the overview's identity card.
 */
const styles = StyleSheet.create({
  title: {
    alignItems: 'center',
    gap: 4,
    padding: 16,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.primaryLight,
  },
  center: { textAlign: 'center' },
  notes: { gap: 8 },
})
