import { withNumbersInOrder } from '@/lib/left-to-right'

/**
 * A hint for a text that is printed: its field shows a number's groups reversed amid Arabic, which
 * tempts people to type them reversed.
 */
export function asPrinted(text: string) {
  const printed = withNumbersInOrder(text)
  return printed === text ? undefined : `يُطبع هكذا:\n${printed}`
}
