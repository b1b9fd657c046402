import type { ErrorHandler } from 'hono'
import { HTTPException } from 'hono/http-exception'
import type { Env } from './context'

/** What people read when PostgreSQL ends a statement with one of these codes. */
const databaseRefusals: Record<string, [status: 400 | 403 | 409, text: string]> = {
  23505: [409, 'الرقم أو الرمز مستخدم من قبل'],
  23503: [400, 'السجل المرتبط غير موجود'],
  23502: [400, 'توجد حقول مطلوبة ناقصة'],
  23514: [400, 'توجد قيمة غير مقبولة'],
  22007: [400, 'التاريخ غير صالح'],
  22008: [400, 'التاريخ غير صالح'],
  22003: [400, 'الرقم خارج الحدود المقبولة'],
  42501: [403, 'ليست لديك صلاحية لهذا الإجراء'],
}

type DatabaseError = { code?: string; message: string }

function refusalOf({ code = '', message }: DatabaseError) {
  // The schema's own triggers raise this code, with a message for people.
  if (code === 'TV409') return [409, message] as const
  // Values that don't fit their column or an index, or can't be sent to the database.
  const isUnusable = /^(22|54)/.test(code) || message.startsWith('Invalid input for')
  return databaseRefusals[code] ?? (isUnusable && ([400, 'توجد قيمة غير صالحة'] as const))
}

export const answerRefusal: ErrorHandler<Env> = (error, context) => {
  if (error instanceof HTTPException) return context.json({ error: error.message }, error.status)
  const refusal = refusalOf(error)
  if (refusal) return context.json({ error: refusal[1] }, refusal[0])
  console.error(`${context.req.method} ${context.req.path}: ${error.message}`)
  return context.json({ error: 'تعذّر إتمام الطلب بسبب خطأ في الخادم' }, 500)
}
