import { StyleSheet, View } from 'react-native'

/** What lies behind a sheet or a dialog. It hears a tap, but is no button that could take the focus. */
export const Backdrop = ({ color, onPress }: { color: string; onPress: () => void }) => (
  <View
    aria-hidden
    onStartShouldSetResponder={() => true}
    onResponderRelease={onPress}
    style={[StyleSheet.absoluteFill, { backgroundColor: color }]}
  />
)
