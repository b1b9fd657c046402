import type { DailyRecord } from './daily-record'

/** The sale of a registered animal, or of so many young of a birth, is known by its notes alone. */
export const animalSaleNotes = (label: string, isBirth: boolean) =>
  `${isBirth ? 'بيع مولود' : 'بيع'}: ${label}`

export const isAnimalSale = ({ project_category, sale_status, notes }: Partial<DailyRecord>) =>
  project_category === 'livestock' && sale_status === 'sold' && /^بيع( مولود)?: /.test(notes ?? '')
