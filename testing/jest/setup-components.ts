// Stands in for the phone's key-value store, which needs native code.
jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
)
jest.mock('@react-native-community/netinfo', () =>
  jest.requireActual('@react-native-community/netinfo/jest/netinfo-mock.js'),
)
// The factory hands over the default export itself, so that named imports find their mocks
// directly on the module.
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
)
jest.mock('react-native-keyboard-controller', () =>
  jest.requireActual('react-native-keyboard-controller/jest'),
)
// React renders a string as a plain element of that name, so no native view is needed.
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }))
