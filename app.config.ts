import 'tsx/cjs'
import type { ExpoConfig } from 'expo/config'
import { checkBuildSettings } from './build-settings'
import { version } from './package.json'

checkBuildSettings(process.env)

const config: ExpoConfig = {
  name: 'ترفيو',
  slug: 'tarvio',
  scheme: 'tarvio',
  version,
  orientation: 'portrait',
  userInterfaceStyle: 'light',
  icon: './assets/images/icon.png',
  runtimeVersion: { policy: 'appVersion' },
  android: { package: 'com.tarvio.app' },
  web: { bundler: 'metro', output: 'single', name: 'ترفيو', lang: 'ar' },
  extra: { supportsRTL: true, forcesRTL: true },
  plugins: [
    ['expo-router', { asyncRoutes: { web: 'production', default: 'development' } }],
    'expo-secure-store',
    'expo-sqlite',
    'expo-localization',
  ],
  experiments: { reactCompiler: true },
}

export default config
