/*
 * Names the report's colours by their use, so cards don't pick hues themselves.
 */
import { HUES } from '@/ui/colors'

export const REPORT_COLORS = {
  leaf: HUES.forest,
  soil: HUES.brown,
  blossom: HUES.darkPink,
  harvest: HUES.darkYellow,
  stone: HUES.darkSlate,
  income: HUES.green,
}
