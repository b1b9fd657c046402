import type { Transaction } from '@electric-sql/pglite'
import { HTTPException } from 'hono/http-exception'
import type { Context } from 'hono'
import type { FileStore } from '../../file-store'
import { isCustomerRole, type Role } from '../../../src/lib/roles'

/** For whom a request acts. In support mode that is the person being viewed. */
export type Caller = {
  id: string
  role: Role
  subscriptionId: string | null
  /** Support tokens only read. */
  isReadOnly: boolean
}

/** The request's own transaction: either all that a handler does is saved, or none of it. */
export class Db {
  constructor(private readonly transaction: Transaction) {}

  async rows<T = Record<string, unknown>>(sql: string, values: unknown[] = []) {
    return (await this.transaction.query<T>(sql, values)).rows
  }

  async row<T = Record<string, unknown>>(sql: string, values: unknown[] = []) {
    return (await this.rows<T>(sql, values))[0]
  }

  /** The row, which must exist: otherwise the request ends with 404. */
  async requireRow<T = Record<string, unknown>>(sql: string, values: unknown[] = []) {
    return (await this.row<T>(sql, values)) ?? refuse(404, 'السجل غير موجود')
  }

  /** From here on, the tables' policies and grants limit each statement to this account's rights. */
  actAs(userId: string) {
    return this.rows(
      `select set_config('role', 'rest_server', true), set_config('request.jwt.claim.sub', $1, true)`,
      [userId],
    )
  }

  /** Runs `work` without row policies and grants. The handler must check who asks. */
  async withoutPolicies<T>(work: () => Promise<T>) {
    await this.rows(`select set_config('role', 'none', true)`)
    const result = await work()
    await this.rows(`select set_config('role', 'rest_server', true)`)
    return result
  }
}

export type Env = {
  Variables: {
    db: Db
    caller: Caller
    files: FileStore
    /** The answer contains a secret, so it isn't stored for a repeat of the request. */
    isSecret?: boolean
    /** The reply of the assistant's model, which was asked before the transaction began. */
    reply?: string
    /** Runs once the transaction is committed: what can't be undone, such as deleting a file. */
    afterCommit: (() => Promise<unknown>)[]
  }
}
export type ApiContext = Context<Env>

/** Ends the request with a text that people can read. */
export function refuse(
  status: 400 | 401 | 403 | 404 | 409 | 413 | 422 | 429 | 503 | 504,
  text: string,
): never {
  throw new HTTPException(status, { message: text })
}

export const isCustomer = ({ role }: Caller) => isCustomerRole(role)

export function refuseForbidden(): never {
  refuse(403, 'ليست لديك صلاحية لهذا الإجراء')
}

export function refuseCustomers({ var: { caller } }: ApiContext) {
  if (isCustomer(caller)) refuseForbidden()
}

export function requireRole({ var: { caller } }: ApiContext, roles: readonly string[]) {
  if (!roles.includes(caller.role)) refuseForbidden()
}
