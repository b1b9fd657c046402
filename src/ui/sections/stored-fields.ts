import { processColor } from 'react-native'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { ColorName } from '../colors'
import { iconName, type IconName } from '../icon'

export type StoredFields = {
  /** The text, empty when there is none. */
  text: (name: string) => string
  /** The text to show, in which the groups of telephone numbers keep their order. */
  shownText: (name: string) => string
  color: (name: string, fallback: ColorName) => string
  icon: (name: string, fallback: IconName) => IconName
  items: StoredFields[]
}

/**
 * Reads what people stored in a section. It may have any form, so a value that is no text, colour,
 * icon or list counts as missing.
 */
export function storedFields(stored: unknown): StoredFields {
  const fields = stored && typeof stored === 'object' ? (stored as Record<string, unknown>) : {}
  const text = (name: string) => {
    const value = fields[name]
    return typeof value === 'string' || typeof value === 'number' ? String(value) : ''
  }
  return {
    text,
    shownText: (name) => withNumbersInOrder(text(name)),
    color: (name, fallback) =>
      processColor(text(name) || undefined) != null ? text(name) : fallback,
    icon: (name, fallback) => iconName(text(name), fallback),
    items: Array.isArray(fields.items) ? fields.items.map(storedFields) : [],
  }
}

/** The props of every block. */
export type BlockProps = { title: string; content: StoredFields }
