/** The report's cards take their colours from what they are about. */
export const REPORT_COLORS = {
  leaf: '#166534',
  soil: '#92400e',
  blossom: '#be185d',
  harvest: '#a16207',
  stone: '#475569',
  income: '#16a34a',
}
