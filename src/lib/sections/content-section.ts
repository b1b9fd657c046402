import type { Role } from '../roles'

/** The kinds of content section, in the order in which the editor offers them. */
export const SECTION_TYPE_LABELS = {
  announcement: 'إعلان / تنبيه',
  info_block: 'كتلة معلومات',
  notice: 'إشعار / ملاحظة',
  promo_banner: 'بانر ترويجي',
  rich_text: 'نص حر',
  faq: 'أسئلة شائعة',
  stats_row: 'صف إحصائيات',
  gallery: 'معرض صور',
  quick_actions: 'إجراءات سريعة',
  kpi_cards: 'بطاقات مؤشرات',
  farm_showcase: 'عرض مزارع',
  company_info: 'معلومات الشركة',
  contact_info: 'معلومات التواصل',
  team_card: 'بطاقة فريق',
} as const

export type SectionType = keyof typeof SECTION_TYPE_LABELS

export const ALL_SECTION_TYPES = Object.keys(SECTION_TYPE_LABELS) as SectionType[]

/** A block of content that administrators place on a page of the app. */
export type ContentSection = {
  id: string
  /** A type that this app does not know stays in the lists and draws nothing. */
  type: SectionType | (string & {})
  title: string
  /** The page key that the section belongs to, see `page-keys.ts`. */
  page_target: string
  position: number
  is_visible: boolean
  /** The fields of its type, as somebody typed them: read them with care. */
  content?: Record<string, unknown> | null
  /** The roles that see it. Only the server applies this, never the app. */
  visible_roles: Role[] | null
  subscription_id?: string
  created_by: string
  created_at: string
  updated_at: string
}

/** What a new section is made from; the server gives the rest. */
export type NewContentSection = Omit<
  ContentSection,
  'id' | 'position' | 'visible_roles' | 'created_by' | 'created_at' | 'updated_at'
> &
  Partial<Pick<ContentSection, 'visible_roles'>>
