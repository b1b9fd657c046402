// Stored records contain these texts, and the code recognises them by their words: none may change.

export const nurserySaleNote = (itemName: string, sold: number) =>
  `بيع من المشتل: ${itemName} (${sold})`

/** The notes on selling a registered animal, or the young of a birth; `label` names either. */
export const animalSaleNotes = (label: string, isBirth: boolean) =>
  `${isBirth ? 'بيع مولود' : 'بيع'}: ${label}`

// A hyphen ends an animal's tag only after a blank, because the tag itself may contain one.
const SOURCES = [/^بيع:\s*((?:(?!\s-)[^(–])+)/, /^بيع من المشتل:\s*([^(،\n]+)/]
const PREFIXES = [
  /^بيع من المشتل:\s*[^—\n]+(?:—\s*)?/,
  /^بيع:\s*(?:(?!\s-)[^\n])*(?:\s-\s*)?/,
  /^المشتري:\s*[^—\n]+(?:—\s*)?/,
]

/** Takes a sale's notes apart: the item or the animal's tag, the buyer, and what else was noted. */
export const readRecordNotes = (notes: string) => ({
  source: SOURCES.map((pattern) => pattern.exec(notes)?.[1]?.trim()).find(Boolean),
  buyer: /المشتري:\s*([^—\n]+)/.exec(notes)?.[1]?.trim(),
  note: PREFIXES.reduce((rest, prefix) => rest.replace(prefix, ''), notes).trim(),
})

/** The server corrects the booked cost of an item only as long as that cost's notes are this text. */
export const seedlingCostNote = (itemName: string, bought: number) =>
  `تكلفة شتلات: ${itemName} (${bought})`
