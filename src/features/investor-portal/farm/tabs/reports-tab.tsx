/*
 * Sums up a farm's projects, tasks and care in a header of tiles, followed by a card for each
 * project with production to report. A tile appears only if the investor may see every section it
 * draws on. The header and the cards take their harvest from `harvestTexts`, so a project's
 * produce is worded alike in both.
 */
import { allProduced, sumsByUnit } from '@/features/farm-records'
import { isDone } from '@/features/work'
import { HUES } from '@/ui/colors'
import { type Figure, FigureTiles } from '@/ui/figures/figure-tiles'
import { formatQuantity } from '@/ui/format'
import { Column } from '@/ui/layout'
import { Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { TitledCard } from '@/ui/titled-card'
import { type InvestorFarmDetail, type InvestorProject, tabVisible } from '../investor-farm'
import { ProjectName } from '../project-name'

/** A sum for each unit, because kilos can't be added to litres. */
export const harvestTexts = (projects: InvestorProject[]) =>
  sumsByUnit(
    projects.flatMap((project) =>
      allProduced(project, project.production_summary).map(({ unit, sum }) => ({
        quantity: sum,
        unit,
        type: project.project_type,
      })),
    ),
    (produce) => produce,
  ).map(({ unit, sum }) => formatQuantity(sum, unit))

/**
 * Gives «2/5» for two finished tasks out of five, and «0/0» for an empty list.
 */
const doneOf = (tasks: { status: string }[]) => `${tasks.filter(isDone).length}/${tasks.length}`

export function ReportsTab({ detail }: { detail: InvestorFarmDetail }) {
  const { projects, generalTasks, careTasks } = detail
  // Each figure is paired with the sections it reveals something about. Total production needs
  // two, because it is added up from the projects.
  const figures: [sections: string[], Figure][] = [
    [['projects'], { label: 'المشاريع', value: projects.length, icon: 'layers' }],
    [['tasks'], { label: 'إنجاز المهام', value: doneOf(generalTasks), icon: 'check-square' }],
    [['care_plan'], { label: 'إنجاز الرعاية', value: doneOf(careTasks), icon: 'clipboard' }],
    [
      ['projects', 'production'],
      {
        label: 'إجمالي الإنتاج',
        value: harvestTexts(projects).join('\n') || '—',
        icon: 'package',
      },
    ],
  ]
  // Returning `[]` drops a figure and keeps the order of the rest. With `production` hidden three
  // remain, which the header splits into a row of two and a row of one.
  const shown = figures.flatMap(([sections, figure]) =>
    sections.every((section) => tabVisible(detail, section)) ? figure : [],
  )
  // The notice for an empty list appears only when there are no tiles either; otherwise the header
  // already gives the page its content.
  return (
    <RecordList
      list={{
        rows: projects.filter(
          (project) =>
            project.production_summary?.records_count || harvestTexts([project]).length > 0,
        ),
      }}
      empty={shown.length > 0 ? null : { icon: 'eye-off', title: 'لا يوجد ما يُعرض' }}
      header={
        shown.length > 0 ? (
          <Column style={{ marginBottom: 12 }}>
            <TitledCard icon="file-text" title="ملخص التقارير">
              <FigureTiles narrow figures={shown.slice(0, 2)} />
              {shown.length > 2 ? <FigureTiles narrow figures={shown.slice(2)} /> : null}
            </TitledCard>
          </Column>
        ) : undefined
      }
      card={(project) => <ProjectReport project={project} />}
    />
  )
}

function ProjectReport({ project }: { project: InvestorProject }) {
  // Units stay apart here too, as in «1,500.5 كغ + 80 لتر». A project without produce gives an
  // empty string, which is falsy and so puts no text in that fact.
  const produce = harvestTexts([project]).join(' + ')
  return (
    <RecordCard>
      <ProjectName project={project} />
      <Facts
        facts={[
          { text: `سجلات: ${project.production_summary?.records_count}` },
          { text: produce && `إنتاج: ${produce}`, color: HUES.green },
        ]}
      />
    </RecordCard>
  )
}
