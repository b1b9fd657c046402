type Extra = {
  /** Parameters of its address. */
  asked?: readonly string[]
  /** Fields of a body. */
  sent?: readonly string[]
  /** Fields of an answer, by their places in it; lists are looked through. */
  answered?: readonly string[]
  /** An amount stands in the answer also where it is 0 or nobody entered any. */
  tellsEmpty?: boolean
}

/**
 * All that this server offers beyond what the company's own are sure to have. It helps the app, which
 * does without it too: with `PLAIN=1` none of it is there.
 */
const EXTRA_HEADERS = ['Idempotency-Key']

/** `*` stands for any part of the address. */
const EXTRAS: Record<string, Extra> = {
  '/all-inventory': { answered: ['currency'] },
  '/contracts/*/installments/*/pay': { sent: ['paid_at'] },
  '/customers/next-code': { asked: ['for_subscription_id'] },
  '/daily-records': {
    answered: ['records.project.project_type'],
    tellsEmpty: true,
  },
  '/employee/dashboard': {
    answered: ['farms.projects.is_completed', 'services.farm_name', 'tasks.farm_name'],
  },
  '/employee/farm-equipment': { answered: ['data.farms.currency'] },
  '/employees/next-code': { asked: ['for_subscription_id'] },
  '/farm-archive/*': { answered: ['inventory.currency', 'records.project.project_type'] },
  '/farm-history/*': { answered: ['inventory.currency'] },
  '/farm-history/*/inventory': { answered: ['items.currency'] },
  '/farm-history/*/project-summaries': { answered: ['by_unit'], tellsEmpty: true },
  '/farm-history/*/summary': {
    answered: ['grand_net_profit', 'omits_costs'],
    tellsEmpty: true,
  },
  '/farms': { answered: ['data.project_count'] },
  '/farms/*': { answered: ['projects.data.production_entries.amount'] },
  '/farms/*/projects/*/livestock-sale': { sent: ['date'] },
  '/general-daily-entry': { sent: ['date'] },
  '/investor/farms/*': {
    answered: [
      'projects.data.production_entries.amount',
      'projects.production_summary.by_unit',
      'projects.production_summary.net_profit',
    ],
  },
  '/my-tasks': { answered: ['assigned_name'] },
  '/project-inventory/*': { answered: ['currency'] },
  '/sections': { sent: ['farm_id'] },
  '/services': {
    answered: ['data.assigned_name', 'data.farm_name', 'data.owner_name'],
  },
  '/users': { asked: ['for_subscription_id'], sent: ['for_subscription_id'] },
}

/** By these the server keeps its own books, or tells what they count; wherever they stand in an answer. */
const BOOKKEEPING = [
  'assigned_profile',
  'daily_record_id',
  'died_since',
  'entered_by',
  'is_cost_booked',
  'series_day',
  'series_id',
]

/** Of the hosted project's tables. */
const EXTRA_COLUMNS = ['daily_workers.subscription_id', 'farm_projects.data', 'farms.currency']

type Serve = (request: Request) => Response | Promise<Response>

/** Serves as the company's own servers are sure to, without the extras. */
export const withoutExtras =
  (serve: Serve): Serve =>
  async (request) => {
    const url = new URL(request.url)
    const table = /^\/rest\/v1\/(\w+)$/.exec(url.pathname)?.[1]
    const unknown =
      table &&
      namedColumns(table, url.searchParams).find(
        (name) => EXTRA_COLUMNS.includes(name) || BOOKKEEPING.includes(name.split('.')[1]!),
      )
    if (unknown) return refusal(400, `column ${unknown} does not exist`, '42703')

    const extras = Object.entries(EXTRAS).flatMap(([path, extra]) =>
      new RegExp(`^/api${path.replaceAll('*', '[^/]+')}$`).test(url.pathname) ? extra : [],
    )

    const headers = new Headers(request.headers)
    for (const name of ['Content-Length', ...EXTRA_HEADERS]) headers.delete(name)
    for (const name of extras.flatMap(({ asked = [] }) => asked)) url.searchParams.delete(name)
    const sent = extras.flatMap(({ sent = [] }) => sent)
    const body = without(await request.text(), sent) || undefined
    const answer = await serve(new Request(url, { method: request.method, headers, body }))

    if (!answer.headers.get('Content-Type')?.includes('json')) return answer
    const answered = table
      ? EXTRA_COLUMNS.flatMap((name) => name.split(`${table}.`)[1] ?? [])
      : extras.flatMap(({ answered = [] }) => answered)
    const leavesOutEmpty = extras.some(({ tellsEmpty }) => tellsEmpty)
    const text = without(
      await answer.text(),
      answered,
      (name, value) =>
        BOOKKEEPING.includes(name) || (leavesOutEmpty && (value === 0 || value === null)),
    )
    const kept = new Headers(answer.headers)
    kept.delete('Content-Length')
    return new Response(text || null, { status: answer.status, headers: kept })
  }

const refusal = (status: number, message: string, code?: string) =>
  Response.json({ error: message, message, code }, { status })

/** The columns that a question to a table names, those of embedded tables among them. */
function namedColumns(table: string, asked: URLSearchParams) {
  const tables = [table]
  const columns = [...asked.keys()].map((name) => `${table}.${name}`)
  for (const [, name = '', mark] of (asked.get('select') ?? '').matchAll(/([^(),]*)([(),]|$)/g)) {
    // Such as "assigned_employee:profiles!assigned_to", and "data->costs".
    const [column = ''] = name.replace(/^\s*(\w+:)?/, '').split(/[!-]/)
    if (mark === '(') tables.push(column)
    else columns.push(`${tables.at(-1)}.${column}`)
    if (mark === ')') tables.pop()
  }
  return columns
}

/** JSON without these fields, nor what `isLeftOut` names, wherever it stands. */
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
