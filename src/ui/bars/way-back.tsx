import { createContext, use } from 'react'
import type { ColorName } from '../colors'
import { goBack } from './go-back'
import { IconButton } from '../icon-button'

/** True on a screen that the bar below has no tab for: it was opened from another one. */
export const HasNoTab = createContext(false)

type WayBackProps = { color?: ColorName }

export const BackButton = ({ color = 'primary' }: WayBackProps) => (
  <IconButton icon="chevron-right" label="رجوع" size={24} color={color} onPress={goBack} />
)

/** Stands before a screen's title; a tab needs none. */
export const WayBack = (look: WayBackProps) => (use(HasNoTab) ? <BackButton {...look} /> : null)
