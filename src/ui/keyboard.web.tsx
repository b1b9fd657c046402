/*
 * Stands in for keyboard-aware components in the browser with plain children, a `View` and a
 * `ScrollView`.
 */
import type { ReactNode } from 'react'
import { ScrollView, View, type ScrollViewProps, type ViewProps } from 'react-native'

// A browser makes room for its keyboard by itself.

export const KeyboardProvider = ({ children }: { children: ReactNode }) => children

/**
 * The keyboard props are taken out here, so that they don't reach the `View`.
 */
export const KeyboardAvoidingView = ({
  behavior: _behavior,
  automaticOffset: _automaticOffset,
  ...rest
}: ViewProps & { behavior?: string; automaticOffset?: boolean }) => <View {...rest} />

export const KeyboardAwareScrollView = ({
  bottomOffset: _bottomOffset,
  ...rest
}: ScrollViewProps & { bottomOffset?: number }) => <ScrollView {...rest} />
