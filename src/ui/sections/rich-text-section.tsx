/*
 * Draws a card with a bold title above a text. Either is left out when empty, but the card stays.
 */
import { Text } from '../text'
import { BlockCard } from './block-parts'
import type { BlockProps } from './stored-fields'

export function RichTextSection({ title, content }: BlockProps) {
  const text = content.shownText('text')
  return (
    <BlockCard>
      {title !== '' && (
        <Text weight="bold" size={15}>
          {title}
        </Text>
      )}
      {text !== '' && <Text>{text}</Text>}
    </BlockCard>
  )
}
