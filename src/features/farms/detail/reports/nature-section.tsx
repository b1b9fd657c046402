/*
 * Writes emoji and title as one bold text in the given colour, announced as a header.
 */
import { Text } from '@/ui/text'

type NatureSectionProps = { emoji: string; title: string; color: string }

/** The heading of a report card. */
export function NatureSection({ emoji, title, color }: NatureSectionProps) {
  return (
    <Text weight="bold" size={16} color={color} accessibilityRole="header">
      {`${emoji} ${title}`}
    </Text>
  )
}
