// The browser hears gestures without a root of their own.
export { View as GestureRoot } from 'react-native'
