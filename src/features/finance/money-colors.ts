import { HUES } from '@/ui/colors'

export const MONEY_COLORS = { cost: HUES.red, revenue: HUES.green, capital: HUES.darkAmber }

/** Breaking even counts as a profit. */
export const netColor = (net: number) => (net < 0 ? MONEY_COLORS.cost : MONEY_COLORS.revenue)
