export { MoneyCard } from './money-card'
