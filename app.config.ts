/*
 * Puts together the Expo configuration from the package's version and the environment. The import
 * of tsx/cjs comes first because it lets Node load the TypeScript modules that follow. The
 * settings are checked before the object is built, so a malformed address or a missing key stops
 * the build instead of ending up in the app. The finished object then passes through
 * withPingingClient.
 */
import 'tsx/cjs'
import type { ExpoConfig } from 'expo/config'
import { checkBuildSettings, readUpdateSettings, versionCodeOf } from './build-settings'
import { version } from './package.json'
import { withPingingClient } from './pinging-client'

checkBuildSettings(process.env)

/**
 * The version drives two values: 1.5.4 gives the version code 10504, and the appVersion policy
 * makes it the runtime version too, so an update reaches installs of the same version alone.
 */
const config: ExpoConfig = {
  name: 'ترفيو',
  slug: 'tarvio',
  scheme: 'tarvio',
  version,
  orientation: 'portrait',
  userInterfaceStyle: 'light',
  icon: './assets/images/icon.png',
  runtimeVersion: { policy: 'appVersion' },
  updates: readUpdateSettings(process.env),
  android: {
    package: 'com.tarvio.app',
    versionCode: versionCodeOf(version),
    // The picture picker and the project's template ask for these; the app has no use for them.
    blockedPermissions: [
      'android.permission.RECORD_AUDIO',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
    adaptiveIcon: {
      foregroundImage: './assets/images/adaptive-icon.png',
      monochromeImage: './assets/images/monochrome-icon.png',
      backgroundColor: '#2D6A4F',
    },
  },
  web: {
    bundler: 'metro',
    output: 'single',
    name: 'ترفيو',
    lang: 'ar',
    favicon: './assets/images/favicon.png',
  },
  extra: { supportsRTL: true, forcesRTL: true },
  plugins: [
    ['expo-router', { asyncRoutes: { web: 'production', default: 'development' } }],
    'expo-secure-store',
    'expo-sqlite',
    'expo-localization',
    [
      'expo-splash-screen',
      { image: './assets/images/splash.png', imageWidth: 200, backgroundColor: '#ffffff' },
    ],
    ['expo-notifications', { icon: './assets/images/notification-icon.png', color: '#2D6A4F' }],
  ],
  experiments: { reactCompiler: true },
}

export default withPingingClient(config)
