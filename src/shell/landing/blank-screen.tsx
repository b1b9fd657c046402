/*
 * A plain white screen for the time in which the session is loading.
 */
import { View } from 'react-native'

export const BlankScreen = () => <View style={{ flex: 1, backgroundColor: '#ffffff' }} />
