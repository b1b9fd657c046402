/*
 * Pairs daily records with whether each must count as the sale of an animal.
 */
import { animalSaleNote, isHerdSale } from './daily-record'

/**
 * Rows spread this and override fields. Notes that begin like a sale's don't suffice: transport
 * has no sold quantity, and milk was produced.
 */
const sale = { project_category: 'livestock', sale_quantity: '1' }

test.each([
  [{ record_source: 'livestock_sale' }, true],
  [{ ...sale, notes: animalSaleNote('C-12', false) }, true],
  [{ ...sale, notes: animalSaleNote('B-3', true), record_source: null }, true],
  [{ ...sale, notes: 'بيع للجار' }, false],
  [{ ...sale, notes: 'بيع: أجرة النقل', sale_quantity: null }, false],
  [{ ...sale, notes: 'بيع: حليب', production_quantity: '20' }, false],
  [{ ...sale, notes: null, record_source: 'stock_sale' }, false],
])('whether %j is the sale of an animal: %s', (record, is) => {
  expect(isHerdSale(record)).toBe(is)
})
