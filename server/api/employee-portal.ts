/*
 * Gives signed-in people one page with their own work, and lets them send and delete their own
 * notes. The dashboard is put together from separate queries for farms, tasks, services, assets
 * and daily records, and its totals come from the same lists that it returns. Notes are bound to
 * the caller's id when they are read, created and deleted, so a role with wider rights sees no
 * more here.
 */
import { Hono } from 'hono'
import { startOfWeek, today } from '../../src/lib/dates'
import { assetKind } from './assets'
import { enteredAt } from './request/entered-at'
import { type ApiContext, type Env, refuse, refuseCustomers } from './request/context'
import { parseFileUrl } from './files/stored-file'
import { readNotes } from './people/employee-notes'
import { bodyOf, createRecord, type Kind, readAll, removeRecord } from './records/records'
import { IS_MINE, IS_MY_TASK, IS_OPEN } from './work'

/**
 * Just these fields are taken from a request. The owner, the time and the attachment are set by
 * createNote.
 */
const ownNoteKind = { table: 'employee_notes', fields: ['type', 'title', 'body'] }

/** The caller's own work and notes alone, even where their role may read those of others. */
export const employeePortal = new Hono<Env>()
  .get('/dashboard', async (context) => context.json(await readDashboard(context)))
  .get('/notes', async (context) => {
    const notes = await readNotes(context, { user_id: context.var.caller.id })
    return context.json({
      // `permanent_employees` is the author: here always the caller.
      data: notes.map((note) => ({ ...note, permanent_employees: undefined })),
    })
  })
  .post('/notes', async (context) => context.json(await createNote(context), 201))
  .delete('/notes/:id', async (context) => {
    const { db, caller } = context.var
    // With the caller's id among the conditions, another person's note is simply not found.
    await removeRecord(db, ownNoteKind, { id: context.req.param('id'), user_id: caller.id })
    return context.body(null, 204)
  })

/**
 * Looks past the row policies, so the link is found even if the caller can't read the employee's
 * row. Null means that the account has no employee record.
 */
async function ownEmployeeId({ var: { db, caller } }: ApiContext) {
  const employee = await db.withoutPolicies(() =>
    db.row(`select id from employees where id in (select ids_of_person($1))`, [caller.id]),
  )
  return employee?.id ?? null
}

async function readDashboard(context: ApiContext) {
  const { db } = context.var
  // The table, the date column and the condition become part of the SQL text, so pass only
  // constants from the code, never a value from a request. Work without a date comes last, and
  // created_at and id settle ties.
  const openWork = (table: string, date: string, isMine = IS_MINE) =>
    db.rows(`select *, name_of_farm(farm_id, subscription_id) as farm_name
      from ${table} where archived_at is null and ${isMine} and ${IS_OPEN}
      order by ${date} nulls last, created_at, id`)

  // A farm without projects still appears, with an empty list and a project_count of 0: the
  // coalesce turns the null of an empty aggregate into '[]'.
  const farms = await db.rows(
    `select id, name, status, flow_type, city, region, currency, owner_name, projects,
       json_array_length(projects) as project_count
     from farms, lateral (
       select coalesce(json_agg(json_build_object('id', id, 'name', name, 'status', status,
           'project_type', project_type, 'planting_date', planting_date, 'is_completed', is_completed
         ) order by created_at, id), '[]') as projects
       from farm_projects where farm_id = farms.id and archived_at is null
     ) own
     where archived_at is null and id in (select my_farms()) order by name, id`,
  )
  // Tasks have their own test of ownership, in place of the default IS_MINE.
  const tasks = await openWork('general_tasks', 'due_date', IS_MY_TASK)
  const services = await openWork('agricultural_services', 'scheduled_date')
  // Adds a filter to a copy of the assets' kind, so that readAll is limited to those the caller
  // holds and assetKind itself stays unchanged.
  const heldAssetKind: Kind = { ...assetKind, filterSql: { mine: IS_MINE } }
  const assets = await readAll(context, heldAssetKind, { mine: true })
  // Today's records are part of the week's, which runs from its first day up to today. With 2
  // records today and 3 earlier this week, the counts are 2 and 5. An aggregate gives one row even
  // if nothing matches, so requireRow finds it.
  const records = await db.requireRow(
    `select count(*) filter (where record_date = $1)::int as today_records,
       count(*)::int as week_records
     from daily_records where entered_by = auth.uid() and record_date between $2 and $1`,
    [today(), startOfWeek(today())],
  )
  return {
    farms,
    tasks,
    services,
    assets,
    stats: {
      ...records,
      pending_tasks: tasks.length,
      pending_services: services.length,
      assigned_assets: assets.length,
    },
    account_linked: (await ownEmployeeId(context)) !== null,
  }
}

async function createNote(context: ApiContext) {
  const { db, caller } = context.var
  refuseCustomers(context)
  const note = await bodyOf(context)
  // Text of spaces alone counts as empty, and so does anything that isn't a string.
  const hasText = (text: unknown) => typeof text === 'string' && text.trim() !== ''
  if (!hasText(note.title) || !hasText(note.body)) refuse(400, 'الرجاء ملء العنوان والمحتوى')
  if (note.type !== 'note' && note.type !== 'request') refuse(400, 'النوع غير معروف')
  // The last argument holds what the server decides. The time is that of entry, which may be
  // earlier than the arrival of the request.
  return createRecord(db, ownNoteKind, note, {
    user_id: caller.id,
    created_at: new Date(enteredAt(context)),
    employee_id: await ownEmployeeId(context),
    attachment_url: note.attachment_url ? await ownFile(context, note.attachment_url) : null,
  })
}

/** A manager will open this link: it leads to a file that the sender stored here, and nowhere else. */
async function ownFile({ var: { db, caller } }: ApiContext, address: unknown) {
  // An address that can't be parsed leaves both parts undefined, which match no file, so it ends
  // in the same refusal as an unknown one.
  const { bucket, path } = parseFileUrl(address) ?? {}
  // Selects no columns because only the existence of the row matters: even an empty row is truthy.
  const file = await db.row(
    `select from files where bucket = $1 and path = $2 and uploaded_by = $3`,
    [bucket, path, caller.id],
  )
  // The link is built anew from the parts that were checked, so nothing else in the given address
  // is stored.
  return file ? `/files/${bucket}/${path}` : refuse(400, 'المرفق غير موجود')
}
