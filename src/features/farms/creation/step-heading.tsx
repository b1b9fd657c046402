/*
 * Puts a bold title, announced as a header, above a muted hint; an empty hint is left out.
 */
import { Text } from '@/ui/text'

export function StepHeading({ title, hint }: { title: string; hint?: string }) {
  return (
    <>
      <Text weight="bold" size={17} accessibilityRole="header">
        {title}
      </Text>
      {hint ? <Text color="mutedForeground">{hint}</Text> : null}
    </>
  )
}
