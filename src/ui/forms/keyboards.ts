import { MIN_PASSWORD_TEXT } from '@/lib/password'
import { leftToRight } from '@/lib/text/left-to-right'

/** What a text field takes for these kinds of value: the keyboard that fits, and an example. */
export const emailKeys = {
  keyboardType: 'email-address',
  autoCapitalize: 'none',
  autoCorrect: false,
  placeholder: 'name@example.com',
} as const

export const phoneKeys = {
  keyboardType: 'phone-pad',
  placeholder: leftToRight('+966 50 000 0000'),
} as const

export const nationalIdKeys = { keyboardType: 'number-pad', placeholder: '1xxxxxxxxx' } as const

export const newPasswordKeys = {
  secureTextEntry: true,
  autoComplete: 'new-password',
  placeholder: MIN_PASSWORD_TEXT,
} as const

export const websiteKeys = {
  keyboardType: 'url',
  autoCapitalize: 'none',
  autoCorrect: false,
  placeholder: 'www.example.com',
} as const
