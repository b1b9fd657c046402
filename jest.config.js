/**
 * `*.test.ts` runs in Node with the phone's services replaced by those in `testing/phone/platform`;
 * `*.test.tsx` draws components in the React Native environment.
 */
const { transform, transformIgnorePatterns } = require('jest-expo/android/jest-preset')

const ignored = ['/node_modules/', '/dist/', '/android/', '/.data/', '/.cache/', '/journeys/']
const alias = { '^@/(.*)$': '<rootDir>/src/$1' }
const sources = '\\.[jt]sx?$'
const [, babel] = transform[sources]
const plugins = [require.resolve('./testing/jest/import-at-once')]

module.exports = {
  // On a busy machine a server may take a minute to start: only what is broken takes five.
  testTimeout: 300_000,
  projects: [
    {
      displayName: 'core',
      testEnvironment: 'node',
      testMatch: ['**/*.test.ts'],
      setupFiles: ['<rootDir>/testing/jest/setup-core.ts'],
      setupFilesAfterEnv: ['<rootDir>/testing/jest/release-timers.ts'],
      testPathIgnorePatterns: ignored,
      modulePathIgnorePatterns: ['/dist/', '/.data/', '/.cache/'],
      transform: { [sources]: ['babel-jest', { caller: { name: 'metro', platform: 'node' } }] },
      transformIgnorePatterns: ['/node_modules/(?!(expo|@expo|react-native|@react-native)/)'],
      moduleNameMapper: {
        '^@/platform/(.*)$': '<rootDir>/testing/phone/platform/$1',
        ...alias,
      },
    },
    {
      displayName: 'components',
      preset: 'jest-expo/android',
      testMatch: ['**/*.test.tsx'],
      testPathIgnorePatterns: ignored,
      modulePathIgnorePatterns: ['/dist/', '/.data/', '/.cache/'],
      setupFiles: ['<rootDir>/testing/jest/setup-components.ts'],
      setupFilesAfterEnv: ['<rootDir>/testing/jest/release-timers.ts'],
      transform: { [sources]: ['babel-jest', { ...babel, plugins }] },
      // The list's package comes as ES modules alone.
      transformIgnorePatterns: transformIgnorePatterns.map((pattern) =>
        pattern.replace('(?!(', '(?!(@shopify/flash-list|'),
      ),
      moduleNameMapper: alias,
    },
  ],
}
