/*
 * Builds the farms report and the projects report. The farms report reads farms and projects side
 * by side, and uses the projects only to work out an area for farms that state none. The projects
 * report goes through `readProjects`, which joins each project to its daily records and its farm's
 * currency to get capital, revenue and costs; these are then summed by currency for the cards.
 * Neither report applies the request's dates.
 */
import {
  areaInDunums,
  FLOW_TYPE_LABELS,
  isGeneral,
  isQuantityUpdate,
  type Land,
  PROJECT_STATUS_EXTENDED_LABELS,
  projectSums,
  toDailyRecord,
} from '@/features/farm-records'
import { countWithStatus } from '@/features/work'
import { type Amount, amountOf, roundMoney, sumOf } from '@/lib/amount'
import { grouped } from '@/lib/grouped'
import { isUnknownColumn } from '@/lib/tables/answer-of'
import { type ReportRequest, card, type ReportResult, tableOf } from '../report'
import { type RecordMoney, MONEY_COLUMNS, labelInCurrency, moneyIn, revenueOf } from './figures'
import { NEWEST_FIRST, ofLiveFarms, readAll, readCurrencies, select, unarchived } from './reads'
import { REPORT_PROJECT_TYPE_LABELS, statusWord } from './words'

type Named = { id: string; name: string; status: string | null }

type Farm = Named & {
  city: string | null
  flow_type: string
  area_total: Amount
  area_cultivated: Amount
}

export async function buildFarmsReport(request: ReportRequest): Promise<ReportResult> {
  const [farms, projects] = await Promise.all([
    readAll(request, 'farms', () =>
      unarchived<Farm>(
        'farms',
        'id, name, city, status, area_total, area_cultivated, flow_type',
      ).order('created_at', NEWEST_FIRST),
    ),
    readAll(request, 'farm_projects(farms-tab)', () =>
      unarchived<Land & { farm_id: string }>('farm_projects', 'farm_id, area, unit'),
    ),
  ])
  // Projects are read without a check on their farm. A group whose farm isn't among the rows is
  // simply never looked up.
  const projectsOf = grouped(projects, ({ farm_id }) => farm_id)
  // Takes the total area if it is above zero, else the cultivated area, else the sum of the
  // projects' areas in dunums. A total of 0 with 40 cultivated gives 40; with both at 0 and
  // projects of 10 and 15 dunums, it gives 25. `find` returns undefined when neither is positive,
  // which is what lets `??` reach the sum.
  const areaOf = ({ id, area_total, area_cultivated }: Farm) =>
    [area_total, area_cultivated].map(amountOf).find((area) => area > 0) ??
    sumOf(projectsOf.get(id) ?? [], areaInDunums)
  return {
    exportTitle: 'تقرير المزارع',
    summary: [
      card('إجمالي المزارع', farms.length),
      card('تحت الإدارة', countWithStatus(farms, 'under_management'), 'success'),
      card('نشطة', countWithStatus(farms, 'active'), 'info'),
      card('موقوفة', countWithStatus(farms, 'suspended'), 'warning'),
    ],
    ...tableOf(farms, {
      'اسم المزرعة': ({ name }) => name,
      النوع: ({ flow_type }) => FLOW_TYPE_LABELS[flow_type],
      المدينة: ({ city }) => city,
      الحالة: ({ status }) => statusWord(status),
      'المساحة (دونم)': areaOf,
    }),
  }
}

type Project = Named & {
  project_type: string
  founding_capital: Amount
  /** Some projects have their capital in `data` instead. */
  capital_in_data?: Amount
}

const COLUMNS = 'id, name, project_type, status, founding_capital'

/** The project's own money in `data`, a column that some servers' tables lack. */
const OWN_MONEY =
  'capital_in_data:data->>founding_capital, data->costs, data->cost_method, data->direct_cost, data->production_entries, data->revenues'

type ProjectRecord = RecordMoney & {
  project_id: string | null
  extra_data: Record<string, unknown>
}

type Money = { capital: number; revenue: number; costs: number }

/**
 * Founding capital counts as money spent: revenue of 1000, costs of 300 and capital of 500 leave
 * 200.
 */
const netOf = ({ capital, revenue, costs }: Money) => roundMoney(revenue - costs - capital)
/**
 * One positive figure is enough. The cards use this to skip projects without money, and the net
 * column to leave their cell without an amount.
 */
const hasMoney = ({ capital, revenue, costs }: Money) => Math.max(capital, revenue, costs) > 0

/**
 * The columns are a parameter so that the same query can be repeated with fewer of them. Archived
 * projects are left out here, and those of archived farms by `ofLiveFarms`.
 */
const readProjectRows = (request: ReportRequest, columns: string) =>
  readAll(request, 'farm_projects', () =>
    ofLiveFarms<Project>('farm_projects', columns)
      .is('archived_at', null)
      .order('created_at', NEWEST_FIRST),
  )

async function readProjects(request: ReportRequest) {
  // Records are read in one go for all projects, not one query for each. They have their own cap
  // of 500,000 rows, past which the read fails: a list cut short would give sums that are too low
  // without any sign of it.
  const [farmCurrencyOf, projects, records] = await Promise.all([
    readCurrencies(),
    readProjectRows(request, `${COLUMNS}, ${OWN_MONEY}`).catch((failure) => {
      // One unknown column makes the whole select fail, so the read is repeated without the `data`
      // fields. The projects then carry no `capital_in_data`, and their sums rest on the records
      // and the plain columns.
      if (isUnknownColumn(failure)) return readProjectRows(request, COLUMNS)
      // Other failures must go on to the caller; a second read would only hide their cause.
      throw failure
    }),
    readAll(
      request,
      'daily_records',
      () => select<ProjectRecord>('daily_records', `project_id, extra_data, ${MONEY_COLUMNS}`),
      500_000,
    ),
  ])
  // General records are removed before grouping, so they reach neither the sums nor the record
  // count of a project.
  const recordsOf = grouped(
    records.filter((record) => !isGeneral(toDailyRecord({ extra_data: record.extra_data }))),
    ({ project_id }) => project_id,
  )
  return projects.map((project) => {
    // A project without records still gets a row, with zero as its record count.
    const own = recordsOf.get(project.id) ?? []
    // Quantity updates add no revenue here, though their costs still count. The project goes in
    // along with the record sums, as it may carry money of its own from `data`.
    const { costs, revenue } = projectSums(project, {
      total_costs: sumOf(own, ({ costs_amount }) => costs_amount),
      total_revenue: sumOf(own, (record) => (isQuantityUpdate(record) ? 0 : revenueOf(record))),
    })
    // `??` turns to `capital_in_data` only when `founding_capital` is null or undefined, so a
    // stored 0 stays 0.
    return {
      ...project,
      currency: farmCurrencyOf(project),
      capital: amountOf(project.founding_capital ?? project.capital_in_data),
      revenue,
      costs,
      records: own.length,
    }
  })
}

/**
 * Makes the four cards for one currency. `currency` is null only when no project has money; the
 * label then names no currency and the value stays a bare number. The colour of the net is picked
 * before the value becomes text.
 */
function moneyCards(currency: string | null, projects: Money[]) {
  const total = (part: keyof Money) => sumOf(projects, (project) => project[part])
  const net = sumOf(projects, netOf)
  return [
    card('إجمالي الإيرادات', total('revenue')),
    card('إجمالي المصاريف التشغيلية', total('costs'), 'warning'),
    card('رأس المال التأسيسي', total('capital'), 'info'),
    card('صافي الربح', net, net >= 0 ? 'success' : 'destructive'),
  ].map(({ label, value, color }) =>
    card(labelInCurrency(label, currency), currency ? moneyIn(currency, value) : value, color),
  )
}

export async function buildProjectsReport(request: ReportRequest): Promise<ReportResult> {
  const projects = await readProjects(request)
  // Leaving out projects without money keeps a currency from getting four cards of zeros. If no
  // group is left, the summary falls back to a single set of cards made from an empty list.
  const byCurrency = [...grouped(projects.filter(hasMoney), ({ currency }) => currency)]
  // Returns the cell function for one money column: the amount in the project's currency, or
  // `false` when it isn't above zero.
  const money = (part: keyof Money) => (project: (typeof projects)[number]) =>
    project[part] > 0 && moneyIn(project.currency, project[part])
  return {
    exportTitle: 'تقرير المشاريع',
    summary: [
      card('إجمالي المشاريع', projects.length),
      card('نشطة/إنتاج', countWithStatus(projects, 'active', 'producing'), 'success'),
      card('في التأسيس', countWithStatus(projects, 'establishing'), 'info'),
      card('موقوفة/ملغاة', countWithStatus(projects, 'paused', 'cancelled'), 'warning'),
      card('مكتملة', countWithStatus(projects, 'completed'), 'mutedForeground'),
      ...(byCurrency.length > 0
        ? byCurrency.flatMap((group) => moneyCards(...group))
        : moneyCards(null, [])),
    ],
    ...tableOf(projects, {
      'اسم المشروع': ({ name }) => name,
      النوع: ({ project_type }) => REPORT_PROJECT_TYPE_LABELS[project_type] ?? 'أخرى',
      المزرعة: ({ farms }) => farms.name,
      الحالة: ({ status }) => statusWord(status, PROJECT_STATUS_EXTENDED_LABELS),
      'رأس المال': money('capital'),
      الإيرادات: money('revenue'),
      التكاليف: money('costs'),
      // Tests `hasMoney` and not the net itself, because a net of zero or below must show too: a
      // project with only 500 of capital shows a net of -500.
      الصافي: (project) => hasMoney(project) && moneyIn(project.currency, netOf(project)),
      السجلات: ({ records }) => records,
    }),
  }
}
