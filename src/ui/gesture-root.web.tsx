import './sheets/browser-back'

// Gestures need no root view in the browser.
export { View as GestureRoot } from 'react-native'
