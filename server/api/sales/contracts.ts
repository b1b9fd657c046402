/*
 * Serves contracts with their installments and files. The general record routes do most of the
 * work, steered by a description of each kind whose `prepare` decides what may be written; what
 * doesn't fit them has its own handler: signing by a client, paying, and the files. A contract's
 * status moves along `transitionsOf`, for the office and for clients alike, and both paths go
 * through `checkedStatus`. Files are uploaded elsewhere first and then registered here under their
 * contract.
 */
import { Hono } from 'hono'
import {
  CONTRACT_FILES_BUCKET,
  contractFolder,
  fileTypeOf,
  transitionsOf,
} from '../../../src/features/contracts/contract-rules'
import { today } from '../../../src/lib/dates'
import { OFFICE_ROLES } from '../../../src/lib/roles'
import { requireRole, type ApiContext, type Env, isCustomer, refuse } from '../request/context'
import { fileUrl } from '../files/stored-file'
import { liveParents, recordRoutes, type RoutedKind } from '../records/record-routes'
import {
  type Fields,
  bodyOf,
  createRecord,
  liveRecord,
  nextCode,
  readAll,
  removeRecord,
} from '../records/records'
import { withBranch } from '../records/with-branch'

const contractKind: RoutedKind = {
  table: 'contracts',
  list: 'unpaged',
  writers: OFFICE_ROLES,
  select: `contracts.*, (select full_name from customers where id = client_id) as client_name,
    (select name from branches where id = contracts.branch_id) as branch_name`,
  fields: [
    'contract_number',
    'title',
    'type',
    'status',
    'start_date',
    'end_date',
    'value',
    'currency',
    'notes',
    'client_id',
    'branch_id',
    'assigned_to',
    'farm_id',
    'signed_at',
  ],
  links: { client_id: 'customers', branch_id: 'branches', farm_id: 'farms' },
  prepare: async (body, context, stored) => {
    // The change is laid over the stored record, so a new end date alone is still compared with
    // the stored start.
    const { start_date, end_date } = { ...stored, ...body }
    // Dates as year-month-day text sort in order of time. An end equal to the start is refused;
    // without a start date, any end passes.
    if (end_date && String(end_date) <= String(start_date ?? ''))
      refuse(400, 'تاريخ الانتهاء يجب أن يكون بعد تاريخ البداية')
    // On an edit, the number stays as it was given out, and the status passes `checkedStatus`,
    // whose result replaces what the body says.
    if (stored)
      return { ...body, contract_number: undefined, ...checkedStatus(context, stored, body) }
    const { code } = await nextCode(context, 'contracts', {
      column: 'contract_number',
      prefix: 'CNT',
    })
    // Spread last, so that these win over whatever the body contains: a new contract is an
    // unsigned draft even if the request says otherwise.
    const serverFields = { contract_number: code, status: 'draft', signed_at: null }
    return { ...(await withBranch(body, context)), ...serverFields }
  },
}

/**
 * Refuses a step that the caller can't take from this status. Only the step to `active` sets
 * `signed_at`.
 */
function checkedStatus(
  { var: { caller } }: ApiContext,
  stored: Fields,
  { status, signed_at }: Fields,
) {
  // Sending the current status again is no step. It leaves `signed_at` out, so repeating `active`
  // with another time can't move the signature.
  if (status === undefined || status === stored.status) return { status, signed_at: undefined }
  if (!transitionsOf(caller.role, String(stored.status)).some((next) => next.status === status))
    refuse(409, 'حالة العقد الحالية لا تسمح بهذا الإجراء')
  // A signature entered without a time gets the server's current time.
  return {
    status,
    signed_at: status === 'active' ? signed_at || new Date().toISOString() : undefined,
  }
}

/** The only change that customers can make to a contract. They see only their own. */
async function sign(context: ApiContext) {
  const { db } = context.var
  const stored = await liveRecord(db, 'contracts', { id: context.req.param('id') })
  const { status, signed_at, ...rest } = await bodyOf(context)
  // Any further field refuses the whole request instead of being dropped, so a client isn't told
  // that a change was saved when it wasn't.
  if (status !== 'active' || Object.keys(rest).length > 0)
    refuse(403, 'ليست لديك صلاحية لهذا التعديل')
  // If the contract is active already, `checkedStatus` gives no time, $2 is null, and the first
  // signature's time stays.
  return db.requireRow(
    `update contracts set status = 'active', signed_at = coalesce($2, signed_at)
     where id = $1 returning *`,
    [stored.id, checkedStatus(context, stored, { status, signed_at }).signed_at ?? null],
  )
}

const parentTables = { contract: 'contracts' }

const installmentKind: RoutedKind = {
  table: 'contract_installments',
  parentTables,
  list: 'array',
  writers: OFFICE_ROLES,
  // The office's notes are left out for customers: JSON omits a field that is undefined.
  redact: (installment, caller) =>
    isCustomer(caller) ? { ...installment, notes: undefined } : installment,
  order: 'due_date, name',
  fields: ['name', 'amount', 'due_date', 'notes', 'status'],
  // The status in the body is never used, so an edit can't mark an installment as paid. An overdue
  // one becomes pending again if its new due date is today or later: on 10 March, moving it to 1
  // April does so, moving it to 5 March doesn't. An edit without a due date leaves the status
  // alone.
  prepare: (body, _, stored) => {
    if (stored?.status === 'paid') refuse(409, 'لا يمكن تعديل دفعة مدفوعة')
    const isPostponed = stored?.status === 'overdue' && String(body.due_date ?? '') >= today()
    return { ...body, status: isPostponed ? 'pending' : undefined }
  },
}

const installments = new Hono<Env>()
  .patch('/:id/pay', async (context) => {
    requireRole(context, OFFICE_ROLES)
    const { db } = context.var
    // The installment is looked up together with the contract in the address, so its id under
    // another contract gives 404.
    const where = { ...(await liveParents(context, installmentKind)), id: context.req.param('id') }
    const stored = await liveRecord(db, 'contract_installments', where)
    if (stored.status === 'cancelled') refuse(409, 'لا يمكن تسجيل دفع دفعة ملغاة')
    const { paid_at } = await bodyOf(context)
    // The stored time comes first, then the one sent, then now. Paying twice therefore keeps the
    // first payment's time, and an empty `paid_at` counts as none.
    return context.json(
      await db.requireRow(
        `update contract_installments set status = 'paid', paid_at = coalesce(paid_at, $2, now())
         where id = $1 returning *`,
        [stored.id, paid_at || null],
      ),
    )
  })
  .route('/', recordRoutes(installmentKind))

const fileKind: RoutedKind = {
  table: 'contract_files',
  parentTables,
  fields: ['file_name', 'file_type', 'storage_path'],
}

/**
 * Replaces the storage path with an address for downloading, so answers don't contain the path
 * itself.
 */
const withAddress = (context: ApiContext, { storage_path, ...file }: Fields) => ({
  ...file,
  download_url: fileUrl(context, { bucket: CONTRACT_FILES_BUCKET, path: String(storage_path) }),
})

/**
 * Ends the request with 404 unless a file was really uploaded under this path.
 */
const storedFile = ({ var: { db } }: ApiContext, path: unknown) =>
  db.requireRow<{ id: string }>(`select id from files where bucket = $1 and path = $2`, [
    CONTRACT_FILES_BUCKET,
    path,
  ])

type Stored = { id: string; status: string; title: string; contract_number: string }

/** Runs without the policies, because a client may not see the people of the office. */
const notifyOfSignedCopy = ({ var: { db, caller } }: ApiContext, contract: Stored) =>
  db.withoutPolicies(() =>
    db.rows(
      `insert into notifications (user_id, type, title, body)
       select id, 'contract_signed_file_uploaded', 'نسخة موقعة من العميل', $1 from profiles
       where role in ('admin', 'super_admin', 'farm_manager', 'contracts_officer') and is_active
         and subscription_id is not distinct from $2`,
      [`${contract.title} — ${contract.contract_number}`, caller.subscriptionId],
    ),
  )

const files = new Hono<Env>()
  .get('/', async (context) => {
    // Doesn't ask for a live contract, as the files of an archived one must stay readable.
    const rows = await readAll(context, fileKind, { contract_id: context.req.param('contract') })
    return context.json(rows.map((file) => withAddress(context, file)))
  })
  .post('/', async (context) => {
    const { db, caller } = context.var
    if (!isCustomer(caller)) requireRole(context, OFFICE_ROLES)
    const contract = await liveRecord<Stored>(db, 'contracts', {
      id: context.req.param('contract'),
    })
    const { storagePath, filename, file_type } = await bodyOf(context)
    // The role determines the one type that a caller may register, and a customer must wait until
    // the contract has left the draft status.
    if (
      file_type !== fileTypeOf(caller.role) ||
      (isCustomer(caller) && contract.status === 'draft')
    )
      refuse(403, 'ليست لديك صلاحية لرفع هذا الملف')
    // Otherwise a file uploaded for one contract could be registered under another.
    if (!String(storagePath).startsWith(contractFolder(contract.id)))
      refuse(400, 'مسار الملف غير صالح')
    await storedFile(context, storagePath)
    const file = { file_name: filename, file_type, storage_path: storagePath }
    const created = await createRecord(db, fileKind, file, { contract_id: contract.id })
    if (isCustomer(caller)) await notifyOfSignedCopy(context, contract)
    return context.json(withAddress(context, created), 201)
  })
  .delete('/:id', async (context) => {
    requireRole(context, OFFICE_ROLES)
    const { db, files: store, afterCommit } = context.var
    const where = { ...(await liveParents(context, fileKind)), id: context.req.param('id') }
    // Read before the entry is removed, because its path is what leads to the stored file.
    const { storage_path } = await liveRecord(db, 'contract_files', where)
    const { id } = await storedFile(context, storage_path)
    await removeRecord(db, fileKind, where)
    // Deleting a file can't be rolled back, so it waits for the commit: if the request fails,
    // entry and file both remain.
    afterCommit.push(() => store.remove(id))
    return context.body(null, 204)
  })

/**
 * The order matters for PATCH: customers are answered by `sign`, and everyone else is passed on to
 * the general routes registered last. Placed after those, the check for customers would come too
 * late.
 */
export const contracts = new Hono<Env>()
  .route('/:contract/installments', installments)
  .route('/:contract/files', files)
  .patch('/:id', async (context, next) =>
    isCustomer(context.var.caller) ? context.json(await sign(context)) : next(),
  )
  .route('/', recordRoutes(contractKind))
