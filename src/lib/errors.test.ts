/*
 * Feeds `extractError` the shapes a failure can take, from nothing at all to a time-out, and
 * checks the one text shown.
 */
import { makeTimeoutError } from './api/errors'
import { extractError } from './errors'

// Empty texts are passed over, so the database row ends at its code. The plain object further down
// counts as a network error by its content, having no error class.
test.each([
  [undefined, 'حدث خطأ غير متوقع'],
  ['', 'حدث خطأ غير متوقع'],
  ['الاسم مطلوب', 'الاسم مطلوب'],
  [new Error('الاسم مطلوب'), 'الاسم مطلوب'],
  [{ error: 'الاسم مطلوب' }, 'الاسم مطلوب'],
  [{ message: '', details: null, hint: '', code: '42501' }, 'خطأ في قاعدة البيانات (42501)'],
  [new Error('[object Object]'), 'حدث خطأ غير متوقع'],
  [new Error('API error 500'), 'تعذّر على الخادم تنفيذ الطلب (API error 500)'],
  [{}, 'حدث خطأ غير متوقع'],
  [
    { message: 'NetworkError: fetch failed: Unable to resolve host', code: '' },
    'تعذّر الوصول إلى الخادم. تحقق من اتصالك وأعد المحاولة.',
  ],
  [makeTimeoutError(), 'انتهت مهلة الاتصال. تحقق من اتصالك وأعد المحاولة.'],
])('one text for people out of %j', (failure, text) => {
  expect(extractError(failure)).toBe(text)
})
