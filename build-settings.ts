import path from 'node:path'

/** The addresses and the public key that every build contains, checked before the build starts. */
const buildSettingNames = [
  'EXPO_PUBLIC_API_URL',
  'EXPO_PUBLIC_UPLOAD_URL',
  'EXPO_PUBLIC_PROJECT_URL',
  'EXPO_PUBLIC_ANON_KEY',
] as const

type Environment = Record<string, string | undefined>

/**
 * For the local server an address may be a path, in the browser build, or plain HTTP, for a phone
 * on a cable. Every other build sends people's passwords, so it needs HTTPS.
 */
const isAddress = (value: string, isLocal: boolean) =>
  isLocal
    ? /^https?:\/\/[^\s/]+(\/\S*)?$/.test(value) || /^\/\S*$/.test(value)
    : /^https:\/\/[^\s/]+(\/\S*)?$/.test(value)

function problemWith(
  name: (typeof buildSettingNames)[number],
  value: string | undefined,
  isLocal: boolean,
) {
  if (!value?.trim()) return 'is not set'
  if (name === 'EXPO_PUBLIC_ANON_KEY') return /\s/.test(value) ? 'must not hold blanks' : undefined
  if (!isAddress(value, isLocal)) return 'must be an https address'
  if (name === 'EXPO_PUBLIC_API_URL' && !value.endsWith('/api')) return 'must end in /api'
  if (name === 'EXPO_PUBLIC_UPLOAD_URL' && !value.endsWith('/_api')) return 'must end in /_api'
  return undefined
}

/** Throws with the name of every setting that is missing or malformed. */
export function checkBuildSettings(environment: Environment) {
  // Only the scripts that build for the local server set this; every other build is a release.
  const isLocal = environment.LOCAL_BUILD === '1'
  const problems = buildSettingNames.flatMap((name) => {
    const problem = problemWith(name, environment[name], isLocal)
    return problem ? [`${name} ${problem}`] : []
  })
  if (problems.length) throw new Error(`Build settings: ${problems.join('; ')}`)
}

/** Android installs only what has a higher number than before: 1.5.4 is 10504. */
export function versionCodeOf(version: string) {
  const parts = version.split('.').map(Number)
  if (parts.length !== 3 || !parts.every((part) => Number.isInteger(part) && part < 100))
    throw new Error(`The version ${version} must be three numbers below 100`)
  return parts.reduce((code, part) => code * 100 + part, 0)
}

/**
 * Where the app looks for newer versions of itself, if anywhere. What it downloads runs with all the
 * app's rights, so it comes over HTTPS and has to be signed with the key of the given certificate.
 */
export function readUpdateSettings(environment: Environment) {
  const { UPDATES_URL: url, UPDATES_CERTIFICATE: certificate } = environment
  if (!url && !certificate) return { enabled: false }
  if (!url || !/^https:\/\/[^\s/]+/.test(url))
    throw new Error('Build settings: UPDATES_URL must be an https address')
  if (!certificate)
    throw new Error('Build settings: UPDATES_CERTIFICATE must name the certificate of the updates')
  return {
    url,
    // The app looks by itself once it has started; a downloaded version runs at the next start.
    checkAutomatically: 'NEVER' as const,
    requestHeaders: { 'expo-channel-name': environment.UPDATES_CHANNEL || 'production' },
    // Expo puts the project's folder before it, also before a full path.
    codeSigningCertificate: path.relative(__dirname, path.resolve(__dirname, certificate)),
    codeSigningMetadata: { keyid: 'main', alg: 'rsa-v1_5-sha256' as const },
  }
}
