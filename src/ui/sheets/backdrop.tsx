import { StyleSheet, View } from 'react-native'

/** The dimmed screen behind a sheet or dialog. It takes taps, but can't get the focus as a button would. */
export const Backdrop = ({ color, onPress }: { color: string; onPress: () => void }) => (
  <View
    aria-hidden
    onStartShouldSetResponder={() => true}
    onResponderRelease={onPress}
    style={[StyleSheet.absoluteFill, { backgroundColor: color }]}
  />
)
