import { createContext, use } from 'react'
import type { ColorName } from '../colors'
import { goBack } from './go-back'
import { IconButton } from '../icon-button'

/** True on a screen without a tab in the bar at the bottom, which was opened from another screen. */
export const HasNoTab = createContext(false)

type WayBackProps = { color?: ColorName }

export const BackButton = ({ color = 'primary' }: WayBackProps) => (
  <IconButton icon="chevron-right" label="رجوع" size={24} color={color} onPress={goBack} />
)

/** The back button before a screen's title; a tab has none. */
export const WayBack = (look: WayBackProps) => (use(HasNoTab) ? <BackButton {...look} /> : null)
