import { HUES } from '@/ui/colors'

/** The report's cards take their colours from what they are about. */
export const REPORT_COLORS = {
  leaf: HUES.forest,
  soil: HUES.brown,
  blossom: HUES.darkPink,
  harvest: HUES.darkYellow,
  stone: HUES.darkSlate,
  income: HUES.green,
}
