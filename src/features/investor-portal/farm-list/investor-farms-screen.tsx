/*
 * Shows the investor's farms as a list, headed by a greeting, the portfolio's money and counts
 * over all the farms. Two separate requests feed it: the farms decide the rows, the loading state
 * and the error, while the summary merely adds its card once it is there. A slow or failed summary
 * therefore does not hold back the farms. Counts works from the farms already loaded and requests
 * nothing.
 */
import { sumOf } from '@/lib/amount'
import { firstNameOf } from '@/lib/text/first-name'
import { reloadInView } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { Heading } from '@/ui/heading'
import { Column, Screen } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { PageSections } from '@/ui/sections/page-sections'
import { Text } from '@/ui/text'
import { Notice } from '../parts/notice'
import { sumKnown } from '../shown-sums'
import { FarmCard } from './farm-card'
import { type InvestorFarmSummary, useInvestorFarms, usePortfolioSummary } from './investor-farms'
import { PortfolioCard } from './portfolio-card'

export function InvestorFarmsScreen() {
  const { data, loading, error } = useInvestorFarms()
  const { data: summary } = usePortfolioSummary()
  const firstName = firstNameOf(data?.customerName)
  // The header waits for data, so its tiles do not claim 0 farms while the list is still loading.
  return (
    <Screen>
      <RecordList
        list={{ rows: data?.farms ?? [], loading, error, refresh: reloadInView }}
        header={
          data && (
            <Column gap={12} style={{ marginBottom: 12 }}>
              <PageSections page="investor" />
              {firstName ? <Text weight="bold" size={20}>{`مرحباً، ${firstName} 👋`}</Text> : null}
              {summary ? <PortfolioCard summary={summary} /> : null}
              <Counts farms={data.farms} />
              <Heading title={`مزارعي (${data.farms.length})`} />
            </Column>
          )
        }
        empty={{
          icon: 'map-pin',
          title: 'لا توجد مزارع',
          description: 'لم يتم ربط أي مزرعة بحسابك. تواصل مع مدير النظام لإضافة مزارعك.',
        }}
        card={(farm) => <FarmCard farm={farm} />}
      />
    </Screen>
  )
}

/**
 * A null sum means the count is not known, and its tile is left out. A sum of 0 is known and keeps
 * its tile, in a muted colour for the two care counts.
 */
function Counts({ farms }: { farms: InvestorFarmSummary[] }) {
  const projects = sumKnown(farms, (farm) => farm.projectCount)
  const inProgress = sumKnown(farms, (farm) => farm.careInProgressCount)
  const done = sumKnown(farms, (farm) => farm.careDoneCount)
  // Unfinished care is pending plus in progress. An unknown inProgress counts as 0 here: 4 pending
  // with null gives 4, and with 3 in progress gives 7. The notice below appears only above 0.
  const open = sumOf(farms, (farm) => farm.carePendingCount) + (inProgress ?? 0)
  return (
    <>
      <FigureTiles
        narrow
        figures={[
          { label: 'مزرعة', value: farms.length },
          projects !== null && { label: 'مشروع', value: projects, color: HUES.green },
          inProgress !== null && {
            label: 'رعاية جارية',
            value: inProgress,
            color: inProgress > 0 ? HUES.azure : 'mutedForeground',
          },
          done !== null && {
            label: 'رعاية مكتملة',
            value: done,
            color: done > 0 ? 'success' : 'mutedForeground',
          },
        ]}
      />
      {open > 0 ? (
        <Notice
          icon="alert-triangle"
          color={HUES.darkYellow}
          text={`${open} مهمة رعاية شهرية غير مكتملة عبر مزارعك`}
        />
      ) : null}
    </>
  )
}
