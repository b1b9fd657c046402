// Stored records contain these texts, and the code recognises them by their words: none may change.

/** The notes of a nursery sale begin with this; the sales ledger reads the item's name after it. */
export const NURSERY_SALE = 'بيع من المشتل'

export const nurserySaleNote = (itemName: string, sold: number) =>
  `${NURSERY_SALE}: ${itemName} (${sold})`

/** The server corrects the cost that it booked for an item only while this is still its text. */
export const seedlingCostNote = (itemName: string, bought: number) =>
  `تكلفة شتلات: ${itemName} (${bought})`
