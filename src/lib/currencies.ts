export const CURRENCY_OPTIONS = [
  { value: 'USD', label: 'دولار أمريكي 🇺🇸', symbol: '$' },
  { value: 'SAR', label: 'ريال سعودي 🇸🇦', symbol: 'ر.س' },
  { value: 'AED', label: 'درهم إماراتي 🇦🇪', symbol: 'د.إ' },
  { value: 'KWD', label: 'دينار كويتي 🇰🇼', symbol: 'د.ك' },
  { value: 'BHD', label: 'دينار بحريني 🇧🇭', symbol: 'د.ب' },
  { value: 'OMR', label: 'ريال عماني 🇴🇲', symbol: 'ر.ع' },
  { value: 'QAR', label: 'ريال قطري 🇶🇦', symbol: 'ر.ق' },
  { value: 'JOD', label: 'دينار أردني 🇯🇴', symbol: 'د.أ' },
  { value: 'IQD', label: 'دينار عراقي 🇮🇶', symbol: 'د.ع' },
  { value: 'SYP', label: 'ليرة سورية 🇸🇾', symbol: 'ل.س' },
  { value: 'LBP', label: 'ليرة لبنانية 🇱🇧', symbol: 'ل.ل' },
  { value: 'EGP', label: 'جنيه مصري 🇪🇬', symbol: 'ج.م' },
  { value: 'LYD', label: 'دينار ليبي 🇱🇾', symbol: 'د.ل' },
  { value: 'TND', label: 'دينار تونسي 🇹🇳', symbol: 'د.ت' },
  { value: 'DZD', label: 'دينار جزائري 🇩🇿', symbol: 'د.ج' },
  { value: 'MAD', label: 'درهم مغربي 🇲🇦', symbol: 'د.م' },
  { value: 'SDG', label: 'جنيه سوداني 🇸🇩', symbol: 'ج.س' },
  { value: 'YER', label: 'ريال يمني 🇾🇪', symbol: 'ر.ي' },
  { value: 'SOS', label: 'شلن صومالي 🇸🇴', symbol: 'ش.ص' },
  { value: 'EUR', label: 'يورو 🇪🇺', symbol: '€' },
  { value: 'GBP', label: 'جنيه إسترليني 🇬🇧', symbol: '£' },
  { value: 'CHF', label: 'فرنك سويسري 🇨🇭', symbol: 'CHF' },
  { value: 'TRY', label: 'ليرة تركية 🇹🇷', symbol: '₺' },
  { value: 'CAD', label: 'دولار كندي 🇨🇦', symbol: 'C$' },
  { value: 'AUD', label: 'دولار أسترالي 🇦🇺', symbol: 'A$' },
  { value: 'JPY', label: 'ين ياباني 🇯🇵', symbol: '¥' },
  { value: 'CNY', label: 'يوان صيني 🇨🇳', symbol: '¥' },
  { value: 'INR', label: 'روبية هندية 🇮🇳', symbol: '₹' },
  { value: 'PKR', label: 'روبية باكستانية 🇵🇰', symbol: '₨' },
] as const

export type Currency = (typeof CURRENCY_OPTIONS)[number]['value']

const CURRENCY_SYMBOLS: Record<string, string> = Object.fromEntries(
  CURRENCY_OPTIONS.map(({ value, symbol }) => [value, symbol]),
)

/** For amounts that belong to no record with a currency of its own. */
export const CURRENCY_LABEL = '$'

/** Stands where a farm's symbol would, for those who don't learn it. */
export const UNKNOWN_CURRENCY = 'عملة المزرعة'

/** The currency that is written with this symbol. */
export const currencyOf = (symbol: string) =>
  CURRENCY_OPTIONS.find((currency) => currency.symbol === symbol.trim())?.value ?? symbol

export const getCurrencySymbol = (code?: string | null) =>
  code ? (CURRENCY_SYMBOLS[code] ?? code) : CURRENCY_LABEL
