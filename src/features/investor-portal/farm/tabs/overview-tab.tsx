/*
 * Shows an investor a farm at a glance: its head, money, first projects, progress of the work,
 * photos and facts. It all comes from the one `detail` object passed in, and nothing is fetched or
 * stored here. The page itself checks the switches for projects, tasks and care, while the cards
 * for head and money check theirs inside. Opening the full list of projects is left to the caller
 * through `onShowProjects`.
 */
import { countWithStatus, isDone } from '@/features/work'
import { amountOf, cappedPercent } from '@/lib/amount'
import { HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatMoney, formatQuantity } from '@/ui/format'
import { NotesCard } from '@/ui/notes-card'
import { PhotoStrip } from '@/ui/photos/photo-strip'
import { Facts, RecordCard } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { TabPage } from '@/ui/bars/tab-page'
import { TitledCard } from '@/ui/titled-card'
import { Legend } from '../../parts/dot'
import { FarmHead } from '../../parts/farm-head'
import { ageText } from '../../age-text'
import { FARM_DETAIL_STATUS_BADGES } from '../../farm-status'
import { NetNote } from '../../parts/net-note'
import { ShowAll } from '../../parts/more-label'
import { Progress } from '../../parts/progress'
import { visibleFarmMoney } from '../../shown-sums'
import { FarmInfoCard } from './farm-facts'
import {
  type InvestorFarm,
  type InvestorFarmDetail,
  type InvestorProject,
  STATUS_BADGES,
  tabVisible,
  workPhotos,
} from '../investor-farm'
import { sumTiles } from '../money'
import { ProjectName } from '../project-name'

/**
 * Cuts the previews but not the number in the title: a farm with 8 projects says 8 above 3 of
 * them.
 */
const PREVIEWED_PROJECTS = 3
/**
 * Limits the photos handed to the strip and also tells it how many to show, so the two stay equal.
 */
const LATEST_PHOTOS = 10

type OverviewTabProps = { detail: InvestorFarmDetail; symbol: string; onShowProjects: () => void }

export function OverviewTab({ detail, symbol, onShowProjects }: OverviewTabProps) {
  const { farm, projects, generalTasks, careTasks } = detail
  // The cards below need a farm that isn't null, so this comes before they are built.
  if (!farm) return null
  // Takes the first photos as they come, without sorting, so which ones count as the latest
  // depends on the order that `workPhotos` gives.
  const photos = workPhotos(detail).slice(0, LATEST_PHOTOS)
  // Projects, tasks and care each need their switch and at least one entry, so an investor sees no
  // empty card. Photos have no switch here and just need to exist.
  return (
    <TabPage reloads>
      <HeroCard detail={detail} farm={farm} />
      <PortfolioCard detail={detail} farm={farm} symbol={symbol} />
      {tabVisible(detail, 'projects') && projects.length > 0 ? (
        <TitledCard
          title={`المشاريع (${projects.length})`}
          action={<ShowAll onPress={onShowProjects} />}
        >
          {projects.slice(0, PREVIEWED_PROJECTS).map((project) => (
            <ProjectPreview key={project.id} project={project} />
          ))}
        </TitledCard>
      ) : null}
      {tabVisible(detail, 'tasks') && generalTasks.length > 0 ? (
        <TaskProgressCard tasks={generalTasks} />
      ) : null}
      {tabVisible(detail, 'care_plan') && careTasks.length > 0 ? (
        <CareCard tasks={careTasks} />
      ) : null}
      {photos.length > 0 ? (
        <TitledCard title="آخر صور العمل">
          <PhotoStrip images={photos.map(({ url }) => url)} shown={LATEST_PHOTOS} size={68} />
        </TitledCard>
      ) : null}
      <FarmInfoCard farm={farm} />
      <NotesCard notes={farm.notes} />
    </TabPage>
  )
}

/**
 * The farm is passed beside the detail because `detail.farm` can be null; the caller has already
 * ruled that out for this one.
 */
type OfFarm = { detail: InvestorFarmDetail; farm: InvestorFarm }

/**
 * The number of projects obeys the same switch as their list, so hiding the list doesn't give the
 * count away here. An area of 0 is left out like a missing one.
 */
function HeroCard({ detail, farm }: OfFarm) {
  const { area_total: area, management_start_date: managedSince } = farm
  const age = ageText(farm.age_months, 'long')
  return (
    <RecordCard>
      <FarmHead farm={farm} statuses={FARM_DETAIL_STATUS_BADGES} />
      <Facts
        facts={[
          { icon: 'maximize-2', text: amountOf(area) !== 0 && formatQuantity(area, 'دونم') },
          {
            icon: 'layers',
            text: tabVisible(detail, 'projects') && `${detail.projects.length} مشروع`,
          },
          { icon: 'calendar', text: managedSince && formatDate(managedSince) },
          { icon: 'clock', text: age && `عمر المزرعة: ${age}` },
        ]}
      />
    </RecordCard>
  )
}

function PortfolioCard({ detail, farm, symbol }: OfFarm & { symbol: string }) {
  const { projects } = detail
  // Tiles and note get the same `sums`, so they can't disagree. A sum of 0 is passed on as it is
  // and keeps its tile; only null loses it.
  const { capital, ...sums } = visibleFarmMoney(projects, farm.investor_visibility)
  const tiles = sumTiles(sums, symbol)
  const showsProjects = tabVisible(detail, 'projects')
  // The list of tiles has a false in place of each hidden sum and so is never empty; its entries
  // have to be tested, not its length.
  if (!showsProjects && capital === 0 && !tiles.some(Boolean)) return null
  return (
    <TitledCard icon="trending-up" title="ملخص المحفظة">
      <FigureTiles
        figures={[
          showsProjects && { label: 'مشروع', value: projects.length },
          capital > 0 && { label: 'رأس المال التأسيسي', value: formatMoney(capital, symbol) },
        ]}
      />
      {tiles.some(Boolean) ? <FigureTiles figures={tiles} /> : null}
      <NetNote {...sums} />
    </TitledCard>
  )
}

function ProjectPreview({ project }: { project: InvestorProject }) {
  const age = ageText(project.age_months, 'compact')
  return (
    <ProjectName project={project} note={age && `عمره: ${age}`}>
      <StatusBadge of={STATUS_BADGES} status={project.status} />
    </ProjectName>
  )
}

/**
 * Asks for no more than a status, so that general tasks and care tasks both fit.
 */
type TasksProps = { tasks: { status: string }[] }

function TaskProgressCard({ tasks }: TasksProps) {
  const done = tasks.filter(isDone).length
  // What is neither done nor running counts as waiting in the legend, whatever its status: of 8
  // tasks, 2 done and 3 running leave 3. The three entries therefore add up to the total.
  const running = countWithStatus(tasks, 'in_progress')
  const percent = cappedPercent(done, tasks.length)
  return (
    <TitledCard title="تقدم المهام">
      <Progress label={`${percent}% مكتمل`} value={`${done}/${tasks.length}`} percent={percent} />
      <Legend
        entries={[
          { text: `منجز ${done}`, color: 'success' },
          { text: `جاري ${running}`, color: 'warning' },
          { text: `معلق ${tasks.length - done - running}`, color: 'border' },
        ]}
      />
    </TitledCard>
  )
}

/**
 * Here the waiting tasks are counted by their own status instead of as a remainder, so a task with
 * some other status appears in the total alone.
 */
const CareCard = ({ tasks }: TasksProps) => (
  <TitledCard title="برنامج الرعاية الشهرية">
    <FigureTiles
      narrow
      figures={[
        { label: 'مكتمل', value: tasks.filter(isDone).length, color: 'success' },
        { label: 'معلق', value: countWithStatus(tasks, 'pending'), color: HUES.darkAmber },
        { label: 'إجمالي', value: tasks.length },
      ]}
    />
  </TitledCard>
)
