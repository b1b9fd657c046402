import { Pressable, StyleSheet } from 'react-native'
import { callNumber, openWebAddress, openWhatsApp, writeEmail } from '@/platform/links'
import type { ColorName } from '../colors'
import { leftToRight } from '../left-to-right'
import { Text } from '../text'
import { BlockCard, SignedLine } from './block-parts'
import type { BlockProps } from './stored-fields'

type Way = { sign: string; color: ColorName; action: string; open: (to: string) => Promise<void> }

const ways: Record<'phone' | 'whatsapp' | 'email' | 'website', Way> = {
  phone: { sign: '📞', color: 'primary', action: 'اتصال', open: callNumber },
  whatsapp: { sign: '💬', color: 'success', action: 'محادثة واتساب', open: openWhatsApp },
  email: { sign: '📧', color: 'primary', action: 'كتابة بريد', open: writeEmail },
  website: { sign: '🌐', color: 'primary', action: 'فتح الموقع', open: openWebAddress },
}

export function ContactInfoSection({ title, content }: BlockProps) {
  const address = content.text('address')
  return (
    <BlockCard>
      {title !== '' && (
        <Text weight="bold" size={15}>
          {title}
        </Text>
      )}
      <ContactLine way={ways.phone} to={content.text('phone')} />
      <ContactLine way={ways.whatsapp} to={content.text('whatsapp')} />
      <ContactLine way={ways.email} to={content.text('email')} />
      {address !== '' && <SignedLine sign="📍" text={address} color="mutedForeground" />}
      <ContactLine way={ways.website} to={content.text('website')} />
    </BlockCard>
  )
}

function ContactLine({ way, to }: { way: Way; to: string }) {
  if (!to) return null
  return (
    <Pressable
      accessibilityRole="link"
      accessibilityLabel={`${way.action}: ${to}`}
      onPress={() => void way.open(to)}
      style={({ pressed }) => [styles.line, pressed && styles.pressed]}
    >
      <SignedLine sign={way.sign} text={leftToRight(to)} color={way.color} />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  line: { minHeight: 36, justifyContent: 'center' },
  pressed: { opacity: 0.75 },
})
