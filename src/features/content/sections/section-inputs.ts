/*
 * Describes as plain data which inputs the section form offers for each type and which content key
 * each one sets. ContentEntries reads it: without `newItem` the keys lie directly in the content,
 * with it they lie in each entry of `items`. Small builders and a few shared inputs keep the table
 * short. Since the table is a Record over SectionType, a type added there doesn't compile until it
 * has an entry here.
 */
import type { SectionType } from '@/lib/sections'

export type Input = {
  /**
   * The name under which the value is stored in the content. Renaming it would leave values saved
   * under the old key without an input.
   */
  key: string
  label: string
  placeholder: string
  /** In `code`, such as a colour, an icon or a route, the keyboard corrects nothing. */
  kind?: 'lines' | 'code'
}

/**
 * `newItem` may hold more keys than there are inputs, such as `avatar_url` in a team card. They
 * are stored with a new row and kept when it is edited, though the form doesn't show them.
 */
type Editor = {
  inputs: Input[]
  /** With this, the type has a list of `items`, and `inputs` are the fields of one item. */
  newItem?: Record<string, string>
}

/**
 * Takes the kind first, so that each kind gets its own short builder. A placeholder that is left
 * out repeats the label: `text('label', 'التسمية')` shows the same word in both places.
 */
const input =
  (kind?: Input['kind']) =>
  (key: string, label: string, placeholder = label): Input => ({ key, label, placeholder, kind })
/**
 * Without a kind the field has a single line and the keyboard's usual corrections.
 */
const text = input()
/**
 * 'lines' makes the field multiline.
 */
const lines = input('lines')
const code = input('code')

/**
 * These four are shared by several types. A type that needs another placeholder spreads the input
 * into a new object, as quick_actions does with `icon` and `color`; changing the shared one would
 * alter the other types too.
 */
const message = lines('message', 'الرسالة', 'نص الإعلان أو التنبيه...')
const label = text('label', 'التسمية')
const icon = code('icon', 'الأيقونة', 'أيقونة feather')
/**
 * Its placeholder is plain ASCII, so the form shows it through leftToRight, unlike the one of
 * `icon`, which contains Arabic.
 */
const color = code('color', 'اللون', '#hex')

/** The form's fields for each type of section. */
export const SECTION_INPUTS: Record<SectionType, Editor> = {
  announcement: {
    inputs: [
      message,
      code('color', 'لون الخلفية (#hex)', '#e6f4ea'),
      code('icon', 'أيقونة (feather name)', 'bell, info, star...'),
    ],
  },
  notice: { inputs: [message] },
  info_block: {
    inputs: [
      lines('body', 'وصف / محتوى', 'أدخل المحتوى...'),
      code('image_url', 'رابط الصورة (اختياري)', 'https://...'),
      text('button_text', 'نص الزر', 'اضغط هنا...'),
      code('button_link', 'رابط الزر', 'https://...'),
    ],
  },
  rich_text: { inputs: [lines('text', 'النص', 'أدخل المحتوى...')] },
  promo_banner: {
    inputs: [
      text('subtitle', 'نص فرعي', 'وصف قصير...'),
      code('bg_color', 'لون الخلفية', '#1a6b3c'),
      code('text_color', 'لون النص', '#ffffff'),
      text('button_text', 'نص الزر', 'اكتشف الآن...'),
    ],
  },
  contact_info: {
    inputs: [
      text('phone', 'الهاتف', '...'),
      text('whatsapp', 'واتساب', '...'),
      text('email', 'البريد', 'name@example.com'),
      text('address', 'العنوان', '...'),
      text('website', 'الموقع', 'https://'),
    ],
  },
  company_info: {
    inputs: [
      lines('description', 'الوصف', '...'),
      text('founded', 'سنة التأسيس', '...'),
      text('email', 'البريد', '...'),
      text('phone', 'الهاتف', '...'),
      text('logo_url', 'رابط الشعار', '...'),
    ],
  },
  stats_row: {
    inputs: [label, code('value', 'القيمة'), icon, color],
    newItem: { label: '', value: '0', icon: 'bar-chart-2', color: '' },
  },
  faq: {
    inputs: [text('question', 'السؤال'), lines('answer', 'الجواب')],
    newItem: { question: '', answer: '' },
  },
  gallery: {
    inputs: [
      code('url', 'رابط الصورة', 'رابط الصورة https://...'),
      text('caption', 'الوصف', 'وصف (اختياري)'),
    ],
    newItem: { url: '', caption: '' },
  },
  quick_actions: {
    inputs: [
      label,
      { ...icon, placeholder: 'أيقونة: home, map, list...' },
      code('route', 'الشاشة', 'الشاشة: /(app)/farms'),
      { ...color, placeholder: '#hex (اختياري)' },
    ],
    newItem: { label: '', icon: 'star', route: '', color: '' },
  },
  kpi_cards: {
    inputs: [
      label,
      code('value', 'القيمة', 'القيمة: 45'),
      icon,
      color,
      code('route', 'الشاشة', 'الشاشة (اختياري)'),
    ],
    newItem: {
      label: '',
      value: '0',
      icon: 'bar-chart-2',
      color: '#16a34a',
      route: '',
      subtitle: '',
    },
  },
  team_card: {
    inputs: [
      text('name', 'الاسم', 'الاسم الكامل'),
      text('role', 'المسمى الوظيفي'),
      code('phone', 'رقم الجوال'),
    ],
    newItem: { name: '', role: '', phone: '', avatar_url: '' },
  },
  farm_showcase: {
    inputs: [
      text('name', 'الاسم', 'اسم المزرعة'),
      text('status', 'الحالة', 'الحالة: نشطة'),
      lines('description', 'الوصف', 'وصف مختصر'),
    ],
    newItem: { name: '', status: 'نشطة', area: '', description: '', image_url: '', route: '' },
  },
}
