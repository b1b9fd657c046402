/*
 * Draws a card of contact details in which phone, WhatsApp, email and website can be pressed to
 * open them. What differs between these four sits in the channels table, and ContactLine joins one
 * entry of it with the stored value. The address has no channel, so it is a plain line.
 */
import { Pressable, StyleSheet } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import { openWebAddress } from '@/lib/web-addresses'
import { callNumber, openWhatsApp, writeEmail } from '@/platform/links'
import type { ColorName } from '../colors'
import { Text } from '../text'
import { BlockCard, EmojiLine } from './block-parts'
import type { BlockProps } from './stored-fields'

/**
 * The sign is the emoji drawn before the value; the action is not drawn, but read out before the
 * value by screen readers.
 */
type Channel = {
  sign: string
  color: ColorName
  action: string
  open: (to: string) => Promise<void>
}

const channels: Record<'phone' | 'whatsapp' | 'email' | 'website', Channel> = {
  phone: { sign: '📞', color: 'primary', action: 'اتصال', open: callNumber },
  whatsapp: { sign: '💬', color: 'success', action: 'محادثة واتساب', open: openWhatsApp },
  email: { sign: '📧', color: 'primary', action: 'كتابة بريد', open: writeEmail },
  website: { sign: '🌐', color: 'primary', action: 'فتح الموقع', open: openWebAddress },
}

export function ContactInfoSection({ title, content }: BlockProps) {
  const address = content.shownText('address')
  return (
    <BlockCard>
      {title !== '' && (
        <Text weight="bold" size={15}>
          {title}
        </Text>
      )}
      <ContactLine channel={channels.phone} to={content.text('phone')} />
      <ContactLine channel={channels.whatsapp} to={content.text('whatsapp')} />
      <ContactLine channel={channels.email} to={content.text('email')} />
      {address !== '' && <EmojiLine emoji="📍" text={address} color="mutedForeground" />}
      <ContactLine channel={channels.website} to={content.text('website')} />
    </BlockCard>
  )
}

/**
 * Null for an empty value, rather than an empty view, keeps the card's gap from leaving a hole
 * there.
 */
function ContactLine({ channel, to }: { channel: Channel; to: string }) {
  if (!to) return null
  // Just the drawn text goes through leftToRight. The spoken label and the opener take the value
  // as stored, so a change made for display never reaches the number that is called.
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={`${channel.action}: ${to}`}
      onPress={() => void channel.open(to)}
      style={({ pressed }) => [styles.line, pressed && styles.pressed]}
    >
      <EmojiLine emoji={channel.sign} text={leftToRight(to)} color={channel.color} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  line: { minHeight: 36, justifyContent: 'center' },
  pressed: { opacity: 0.75 },
})
