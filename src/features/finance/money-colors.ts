export const MONEY = { cost: '#dc2626', revenue: '#16a34a', capital: '#b45309' }

export const netColor = (net: number) => (net < 0 ? MONEY.cost : MONEY.revenue)
