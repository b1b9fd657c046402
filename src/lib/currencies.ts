/**
 * Keeps one table of currencies and derives from it the type of the codes, the search by code or
 * symbol, and the map from code to symbol. A row added to the table therefore reaches all of them.
 * An unknown code or symbol comes back as it was given when it is converted, but gives undefined
 * when its row is asked for.
 */
type CurrencyOption = {
  value: string
  label: string
  symbol: string
  /** Shown beside the symbol. If it is missing, the code is shown. */
  name?: string
  /** Two if not given. */
  decimals?: number
}

/**
 * `as const` keeps each code a literal, while `satisfies` checks the rows without widening them.
 * The order matters where two rows share a symbol: `currencyOf('¥')` gives JPY, because that row
 * stands before CNY.
 */
export const CURRENCY_OPTIONS = [
  { value: 'USD', label: 'دولار أمريكي 🇺🇸', symbol: '$', name: 'دولار' },
  { value: 'SAR', label: 'ريال سعودي 🇸🇦', symbol: 'ر.س', name: 'ريال سعودي' },
  { value: 'AED', label: 'درهم إماراتي 🇦🇪', symbol: 'د.إ', name: 'درهم' },
  { value: 'KWD', label: 'دينار كويتي 🇰🇼', symbol: 'د.ك', name: 'دينار كويتي', decimals: 3 },
  { value: 'BHD', label: 'دينار بحريني 🇧🇭', symbol: 'د.ب', name: 'دينار بحريني', decimals: 3 },
  { value: 'OMR', label: 'ريال عماني 🇴🇲', symbol: 'ر.ع', name: 'ريال عماني', decimals: 3 },
  { value: 'QAR', label: 'ريال قطري 🇶🇦', symbol: 'ر.ق', name: 'ريال قطري' },
  { value: 'JOD', label: 'دينار أردني 🇯🇴', symbol: 'د.أ', name: 'دينار أردني', decimals: 3 },
  { value: 'IQD', label: 'دينار عراقي 🇮🇶', symbol: 'د.ع', name: 'دينار عراقي', decimals: 3 },
  { value: 'SYP', label: 'ليرة سورية 🇸🇾', symbol: 'ل.س' },
  { value: 'LBP', label: 'ليرة لبنانية 🇱🇧', symbol: 'ل.ل' },
  { value: 'EGP', label: 'جنيه مصري 🇪🇬', symbol: 'ج.م', name: 'جنيه مصري' },
  { value: 'LYD', label: 'دينار ليبي 🇱🇾', symbol: 'د.ل', name: 'دينار ليبي', decimals: 3 },
  { value: 'TND', label: 'دينار تونسي 🇹🇳', symbol: 'د.ت', name: 'دينار تونسي', decimals: 3 },
  { value: 'DZD', label: 'دينار جزائري 🇩🇿', symbol: 'د.ج' },
  { value: 'MAD', label: 'درهم مغربي 🇲🇦', symbol: 'د.م', name: 'درهم مغربي' },
  { value: 'SDG', label: 'جنيه سوداني 🇸🇩', symbol: 'ج.س' },
  { value: 'YER', label: 'ريال يمني 🇾🇪', symbol: 'ر.ي' },
  { value: 'SOS', label: 'شلن صومالي 🇸🇴', symbol: 'ش.ص' },
  { value: 'EUR', label: 'يورو 🇪🇺', symbol: '€', name: 'يورو' },
  { value: 'GBP', label: 'جنيه إسترليني 🇬🇧', symbol: '£', name: 'إسترليني' },
  { value: 'CHF', label: 'فرنك سويسري 🇨🇭', symbol: 'CHF' },
  { value: 'TRY', label: 'ليرة تركية 🇹🇷', symbol: '₺', name: 'ليرة تركية' },
  { value: 'CAD', label: 'دولار كندي 🇨🇦', symbol: 'C$' },
  { value: 'AUD', label: 'دولار أسترالي 🇦🇺', symbol: 'A$' },
  { value: 'JPY', label: 'ين ياباني 🇯🇵', symbol: '¥' },
  { value: 'CNY', label: 'يوان صيني 🇨🇳', symbol: '¥' },
  { value: 'INR', label: 'روبية هندية 🇮🇳', symbol: '₹' },
  { value: 'PKR', label: 'روبية باكستانية 🇵🇰', symbol: '₨' },
] as const satisfies CurrencyOption[]

/**
 * The union of the codes above, so it grows with the table; widening `value` to string would make
 * it accept any text.
 */
export type Currency = (typeof CURRENCY_OPTIONS)[number]['value']

/** The currency of money that has none of its own. */
export const DEFAULT_CURRENCY = 'USD'

/**
 * Finds a code in small letters too: 'kwd' gives the row with three decimals. The declared return
 * type lets callers read `name` and `decimals`, which some rows lack.
 */
export const currencyWithCode = (code: string): CurrencyOption | undefined =>
  CURRENCY_OPTIONS.find(({ value }) => value === code.toUpperCase())

/**
 * Keyed by plain string so that any code can be looked up; one without a row gives undefined,
 * although the type doesn't say so.
 */
const CURRENCY_SYMBOLS: Record<string, string> = Object.fromEntries(
  CURRENCY_OPTIONS.map(({ value, symbol }) => [value, symbol]),
)

/** The symbol for amounts that have no currency of their own. */
export const CURRENCY_LABEL = '$'

/** Shown instead of the symbol when this person can't read the farm's currency. */
export const UNKNOWN_CURRENCY = 'عملة المزرعة'

/** The currency that is written with this symbol. */
export const currencyOf = (symbol: string) =>
  CURRENCY_OPTIONS.find((currency) => currency.symbol === symbol.trim())?.value ?? symbol

/**
 * A null, undefined or empty code gives the general symbol. Others must match exactly: 'SAR' gives
 * 'ر.س', but 'sar' comes back as 'sar'.
 */
export const getCurrencySymbol = (code?: string | null) =>
  code ? (CURRENCY_SYMBOLS[code] ?? code) : CURRENCY_LABEL
