/*
 * Builds an investor's report on a farm from the detail passed in, without fetching anything. The
 * header counts projects and finished tasks and sums the produce by unit; beneath it stands a card
 * for each project that has production records. Header and cards read the produce through the same
 * helper, so amount and unit are derived alike in both.
 */
import { plainUnit } from '@/features/stock'
import { amountOf, sumOf } from '@/lib/amount'
import { HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figure-tiles'
import { formatQuantity } from '@/ui/format'
import { Column } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/record-list'
import { TitledCard } from '@/ui/titled-card'
import { type InvestorFarmDetail, type InvestorProject, isDone } from './investor-farm'
import { ProjectName } from './project-name'

const produceOf = ({ production_summary: summary }: InvestorProject) => ({
  quantity: amountOf(summary?.total_production),
  unit: plainUnit(summary?.unit),
})

/** Kilos and litres don't add up: each unit has its sum. */
export function productionSums(projects: InvestorProject[]) {
  // Projects without produce go first, so a unit in which nothing was produced gets no text of its
  // own.
  const produce = projects.map(produceOf).filter(({ quantity }) => quantity > 0)
  // The Set keeps the units in the order in which they first occur: 100 kg, 20 l and 50 kg give
  // one text for 150 kg, then one for 20 l.
  return [...new Set(produce.map(({ unit }) => unit))].map((unit) =>
    formatQuantity(
      sumOf(produce, (one) => one.unit === unit && one.quantity),
      unit,
    ),
  )
}

const doneOf = (tasks: { status: string }[]) => `${tasks.filter(isDone).length}/${tasks.length}`

export function ReportsTab({ detail }: { detail: InvestorFarmDetail }) {
  const { projects, generalTasks, careTasks } = detail
  // The tile counts all projects, but those with no records get no card, so the two numbers can
  // differ.
  return (
    <RecordList
      list={{
        rows: projects.filter(({ production_summary }) => production_summary?.records_count),
      }}
      empty={null}
      header={
        <Column style={{ marginBottom: 12 }}>
          <TitledCard icon="file-text" title="ملخص التقارير">
            <FigureTiles
              narrow
              figures={[
                { label: 'المشاريع', value: projects.length, icon: 'layers' },
                { label: 'إنجاز المهام', value: doneOf(generalTasks), icon: 'check-square' },
              ]}
            />
            <FigureTiles
              narrow
              figures={[
                { label: 'إنجاز الرعاية', value: doneOf(careTasks), icon: 'clipboard' },
                {
                  label: 'إجمالي الإنتاج',
                  value: productionSums(projects).join('\n') || '—',
                  icon: 'package',
                },
              ]}
            />
          </TitledCard>
        </Column>
      }
      card={(project) => <ProjectReport project={project} />}
    />
  )
}

function ProjectReport({ project }: { project: InvestorProject }) {
  // A project can have records and still no produce; its second fact is then left out.
  const { quantity, unit } = produceOf(project)
  return (
    <RecordCard>
      <ProjectName project={project} />
      <Facts
        facts={[
          { text: `سجلات: ${project.production_summary?.records_count}` },
          { text: quantity > 0 && `إنتاج: ${formatQuantity(quantity, unit)}`, color: HUES.green },
        ]}
      />
    </RecordCard>
  )
}
