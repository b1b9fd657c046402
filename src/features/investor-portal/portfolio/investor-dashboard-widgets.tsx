import { Card } from '@/ui/card'
import { EmptyState } from '@/ui/states/empty-state'
import { IconHeading } from '@/ui/heading'
import { Column } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { openFarms } from '../links'
import { ShowAll } from '../parts/more-label'
import { AreaDistributionBar, ProjectTypeSection } from './area-cards'
import { FinancialSummaryCard } from './financial-summary-card'
import type { InvestorDashboard } from './investor-dashboard'

type WidgetsProps = { data: InvestorDashboard; isLoading: boolean; error?: string | null }

/**
 * The portfolio, down to the heading of its farms. There may be hundreds of these, so the list below
 * draws them, each as a `FarmProgressCard`.
 */
export function InvestorDashboardWidgets({ data, isLoading, error }: WidgetsProps) {
  if (isLoading) {
    return (
      <Card>
        <LoadingSpinner size="small" fullScreen={false} message="جاري تحميل بياناتك…" />
      </Card>
    )
  }
  if (data.totalFarms === 0) {
    // A portfolio that could not be loaded may have farms.
    return error ? null : (
      <Card>
        <EmptyState
          icon="map"
          title="لا توجد مزارع مرتبطة"
          description="تواصل مع الإدارة لربط مزارعك بحسابك."
        />
      </Card>
    )
  }
  return (
    <Column gap={12}>
      <FinancialSummaryCard data={data} />
      <AreaDistributionBar data={data} />
      <ProjectTypeSection
        distribution={data.projectTypeDistribution}
        totalProjects={data.totalProjects ?? 0}
      />
      <IconHeading icon="grid" title={`مزارعي (${data.totalFarms})`}>
        <ShowAll onPress={openFarms} />
      </IconHeading>
    </Column>
  )
}
