import { type FarmPhase, percentOf } from './phases'

/** What differs between the two places in which a farm's phases are shown. */
export type BoardKind = {
  isDone: (phase: FarmPhase) => boolean
  /** The form for a new phase stands above the phases, not below them. */
  addsAtTop: boolean
  words: {
    done: string
    convert: string
    convertWarning?: string
    empty: (canManage: boolean) => string
    addStandard: (count: number) => string
    standardFailed: string
    complete: (title: string) => string
    deleteTitle: string
    delete: (title: string) => string
  }
}

/** On the establishment's own page. */
export const PANEL: BoardKind = {
  isDone: (phase) => phase.status === 'completed' || percentOf(phase) >= 100,
  addsAtTop: false,
  words: {
    done: 'مرحلة منجزة',
    convert: 'تحويل إلى مزرعة إدارة ✅',
    convertWarning: 'لا يمكن التراجع.',
    empty: () => "اضغط 'إنشاء مراحل معيارية شاملة' لإضافة المراحل الجاهزة",
    addStandard: (count) =>
      `سيتم إضافة ${count} مرحلة جديدة (المراحل الموجودة ستُحتفظ بها). هل تريد المتابعة؟`,
    standardFailed: 'فشل إنشاء المراحل',
    complete: (title) => `تأكيد إنجاز "${title}"`,
    deleteTitle: 'حذف',
    delete: (title) => `حذف مرحلة "${title}"؟`,
  },
}

/** As a tab of a farm's page. */
export const TRACKER: BoardKind = {
  isDone: (phase) => phase.status === 'completed',
  addsAtTop: true,
  words: {
    done: 'مرحلة مكتملة',
    convert: 'تحويل إلى مزرعة إدارة',
    empty: (canManage) =>
      canManage ? "اضغط 'إنشاء مراحل معيارية شاملة' لإضافة المراحل" : 'لا توجد مراحل تأسيسية حالياً',
    addStandard: (count) => `سيتم إضافة ${count} مرحلة جديدة. هل تريد المتابعة؟`,
    standardFailed: 'فشل إنشاء بعض المراحل',
    complete: (title) => `تأكيد إنجاز مرحلة "${title}"`,
    deleteTitle: 'حذف مرحلة',
    delete: (title) => `حذف "${title}"؟`,
  },
}
