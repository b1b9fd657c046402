import { HUES } from '../../ui/colors'

/** The texts that all documents share. */
export const SHARED_TEXTS = [
  'company_name_ar',
  'company_name_en',
  'logo_url',
  'phone',
  'email',
  'website',
  'address',
  'custom_header',
  'custom_footer',
  'primary_color',
  'cr_number',
  'vat_number',
] as const

/** What a document contains until the company changes it. */
const DEFAULT_LAYOUT = {
  show_company_info: true,
  show_cr_vat: true,
  show_client: true,
  show_items: true,
  show_notes: true,
  show_payment_terms: false,
  show_bank_details: false,
  show_signature: false,
  show_footer: true,
  payment_terms: '',
  bank_details: '',
}

export type DocumentLayout = typeof DEFAULT_LAYOUT

/** Invoices have a layout of their own; receipts print like offers. */
export type LayoutPrefix = 'inv_' | 'off_'

type LayoutFields = {
  [Name in keyof DocumentLayout as `${LayoutPrefix}${Name}`]: DocumentLayout[Name]
}

export type SettingsFields = Record<(typeof SHARED_TEXTS)[number], string> & LayoutFields

/** The letterhead and the layouts of one company. Any field may be missing. */
export type CompanySettings = { [Name in keyof SettingsFields]?: SettingsFields[Name] | null }

export const DEFAULT_LAYOUT_FIELDS = Object.fromEntries(
  ['inv_', 'off_'].flatMap((prefix) =>
    Object.entries(DEFAULT_LAYOUT).map(([name, value]) => [prefix + name, value]),
  ),
) as LayoutFields

export const layoutOf = (settings: CompanySettings | null | undefined, prefix: LayoutPrefix) =>
  Object.fromEntries(
    Object.entries(DEFAULT_LAYOUT).map(([name, value]) => [
      name,
      settings?.[(prefix + name) as keyof LayoutFields] ?? value,
    ]),
  ) as DocumentLayout

export const DEFAULT_DOCUMENT_COLOR = HUES.green

export const isDocumentColor = (color: unknown): color is string =>
  typeof color === 'string' && /^#[0-9a-f]{6}$/i.test(color)

/** The default, unless the stored colour is #rrggbb, because it goes into a style sheet. */
export const documentColor = (stored: unknown) =>
  isDocumentColor(stored) ? stored : DEFAULT_DOCUMENT_COLOR
