// What the local server offers and the company's own may lack. With `PLAIN=1` all of it is left out,
// because the app has to work without it.

type Extra = {
  /** Parameters of the address. */
  parameters?: readonly string[]
  /** Fields of a body. */
  bodyFields?: readonly string[]
  /** Fields of an answer: `records.project` is the field `project` of each of the `records`. */
  answerFields?: readonly string[]
  /** Also answers fields that are 0 or null, which a plain server leaves out. */
  answersEmpty?: boolean
}

const EXTRA_HEADERS = ['Idempotency-Key']

/** `*` stands for one part of the address, without a slash. */
const EXTRAS: Record<string, Extra> = {
  '/all-inventory': { answerFields: ['currency'] },
  '/contracts/*/installments/*/pay': { bodyFields: ['paid_at'] },
  '/customers/next-code': { parameters: ['for_subscription_id'] },
  '/daily-records': {
    answerFields: ['records.project.project_type'],
    answersEmpty: true,
  },
  '/employee/dashboard': {
    answerFields: ['farms.projects.is_completed', 'services.farm_name', 'tasks.farm_name'],
  },
  '/employee/farm-equipment': { answerFields: ['data.farms.currency'] },
  '/employees/next-code': { parameters: ['for_subscription_id'] },
  '/farm-archive/*': { answerFields: ['inventory.currency', 'records.project.project_type'] },
  '/farm-history/*': { answerFields: ['inventory.currency'] },
  '/farm-history/*/inventory': { answerFields: ['items.currency'] },
  '/farm-history/*/project-summaries': { answerFields: ['by_unit'], answersEmpty: true },
  '/farm-history/*/summary': {
    answerFields: ['grand_net_profit', 'omits_costs'],
    answersEmpty: true,
  },
  '/farms': { answerFields: ['data.project_count'] },
  '/farms/*': { answerFields: ['projects.data.production_entries.amount'] },
  '/farms/*/projects/*/livestock-sale': { bodyFields: ['date'] },
  '/general-daily-entry': { bodyFields: ['date'] },
  '/investor/farms/*': {
    answerFields: [
      'projects.data.production_entries.amount',
      'projects.production_summary.by_unit',
      'projects.production_summary.net_profit',
    ],
  },
  '/my-tasks': { answerFields: ['assigned_name'] },
  '/project-inventory/*': { answerFields: ['currency'] },
  '/sections': { bodyFields: ['farm_id'] },
  '/services': {
    answerFields: ['data.assigned_name', 'data.farm_name', 'data.owner_name'],
  },
  '/users': { parameters: ['for_subscription_id'], bodyFields: ['for_subscription_id'] },
}

/** Fields that only the local server has, wherever they are in an answer. */
const EXTRA_FIELDS = [
  'assigned_profile',
  'daily_record_id',
  'died_since',
  'entered_by',
  'is_cost_booked',
  'series_day',
  'series_id',
]

/** Columns of tables that the hosted project may lack. */
const EXTRA_COLUMNS = ['daily_workers.subscription_id', 'farm_projects.data', 'farms.currency']

type Serve = (request: Request) => Response | Promise<Response>

/** Serves without the extras, as the company's own servers may. */
export const withoutExtras =
  (serve: Serve): Serve =>
  async (request) => {
    const url = new URL(request.url)
    const table = /^\/rest\/v1\/(\w+)$/.exec(url.pathname)?.[1]
    const unknown =
      table &&
      namedColumns(table, url.searchParams).find(
        (name) => EXTRA_COLUMNS.includes(name) || EXTRA_FIELDS.includes(name.split('.')[1]!),
      )
    if (unknown) return refusal(400, `column ${unknown} does not exist`, '42703')

    const extras = Object.entries(EXTRAS).flatMap(([path, extra]) =>
      new RegExp(`^/api${path.replaceAll('*', '[^/]+')}$`).test(url.pathname) ? extra : [],
    )

    const headers = new Headers(request.headers)
    for (const name of ['Content-Length', ...EXTRA_HEADERS]) headers.delete(name)
    for (const name of extras.flatMap(({ parameters = [] }) => parameters))
      url.searchParams.delete(name)
    const extraBodyFields = extras.flatMap(({ bodyFields = [] }) => bodyFields)
    const body = without(await request.text(), extraBodyFields) || undefined
    const answer = await serve(new Request(url, { method: request.method, headers, body }))

    if (!answer.headers.get('Content-Type')?.includes('json')) return answer
    const extraAnswerFields = table
      ? EXTRA_COLUMNS.flatMap((name) => name.split(`${table}.`)[1] ?? [])
      : extras.flatMap(({ answerFields = [] }) => answerFields)
    const leavesOutEmpty = extras.some(({ answersEmpty }) => answersEmpty)
    const text = without(
      await answer.text(),
      extraAnswerFields,
      (name, value) =>
        EXTRA_FIELDS.includes(name) || (leavesOutEmpty && (value === 0 || value === null)),
    )
    const answerHeaders = new Headers(answer.headers)
    answerHeaders.delete('Content-Length')
    return new Response(text || null, { status: answer.status, headers: answerHeaders })
  }

const refusal = (status: number, message: string, code?: string) =>
  Response.json({ error: message, message, code }, { status })

/** The columns that a request to a table names, also those of embedded tables. */
function namedColumns(table: string, parameters: URLSearchParams) {
  const tables = [table]
  const columns = [...parameters.keys()].map((name) => `${table}.${name}`)
  for (const [, name = '', mark] of (parameters.get('select') ?? '').matchAll(
    /([^(),]*)([(),]|$)/g,
  )) {
    // A name can be "assigned_employee:profiles!assigned_to" or "data->costs".
    const [column = ''] = name.replace(/^\s*(\w+:)?/, '').split(/[!-]/)
    if (mark === '(') tables.push(column)
    else columns.push(`${tables.at(-1)}.${column}`)
    if (mark === ')') tables.pop()
  }
  return columns
}

/** The JSON without these fields, and without any that `isLeftOut` finds at any depth. */
function without(
  text: string,
  fields: readonly string[],
  isLeftOut = (_name: string, _value: unknown) => false,
) {
  if (!text) return text
  const value: unknown = JSON.parse(text, (name, part) =>
    isLeftOut(name, part) ? undefined : part,
  )
  for (const field of fields) remove(value, field.split('.'))
  return JSON.stringify(value)
}

function remove(value: unknown, [name = '', ...inner]: string[]) {
  if (Array.isArray(value)) for (const item of value) remove(item, [name, ...inner])
  else if (typeof value === 'object' && value !== null) {
    const record = value as Record<string, unknown>
    if (inner.length > 0) remove(record[name], inner)
    else delete record[name]
  }
}
