import { HUES } from '@/ui/colors'

export const MONEY = { cost: HUES.red, revenue: HUES.green, capital: HUES.darkAmber }

export const netColor = (net: number) => (net < 0 ? MONEY.cost : MONEY.revenue)
