/*
 * Draws a card about a company: logo, name and description, then email and phone as plain lines
 * that can't be pressed.
 */
import { StyleSheet } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import { Text } from '../text'
import { BlockCard, EmojiLine, StoredImage } from './block-parts'
import type { BlockProps } from './stored-fields'

/**
 * An empty title is drawn as a space, which keeps the height of its line, while the other fields
 * drop their element when empty.
 */
export function CompanyInfoSection({ title, content }: BlockProps) {
  const logo = content.text('logo_url')
  const description = content.shownText('description')
  const email = content.text('email')
  const phone = content.text('phone')
  return (
    <BlockCard>
      {logo !== '' && <StoredImage address={logo} fit="contain" style={styles.logo} />}
      <Text weight="bold" size={16}>
        {title || ' '}
      </Text>
      {description !== '' && <Text color="mutedForeground">{description}</Text>}
      {email !== '' && <EmojiLine emoji="📧" text={email} />}
      {phone !== '' && <EmojiLine emoji="📞" text={leftToRight(phone)} />}
    </BlockCard>
  )
}

const styles = StyleSheet.create({
  logo: { width: 80, height: 80 },
})
