/** The addresses and the public key that every build carries, checked once before the build starts. */
export const buildSettingNames = [
  'EXPO_PUBLIC_API_URL',
  'EXPO_PUBLIC_UPLOAD_URL',
  'EXPO_PUBLIC_PROJECT_URL',
  'EXPO_PUBLIC_ANON_KEY',
] as const

type Environment = Record<string, string | undefined>

/** A browser build may name its servers by path alone: they are then asked at the page's own origin. */
const isAddress = (value: string) =>
  /^https?:\/\/[^\s/]+(\/\S*)?$/.test(value) || /^\/\S*$/.test(value)

function problemWith(name: (typeof buildSettingNames)[number], value: string | undefined) {
  if (!value?.trim()) return 'is not set'
  if (name === 'EXPO_PUBLIC_ANON_KEY') return /\s/.test(value) ? 'must not hold blanks' : undefined
  if (!isAddress(value)) return 'must be an http(s) address'
  if (name === 'EXPO_PUBLIC_API_URL' && !value.endsWith('/api')) return 'must end in /api'
  if (name === 'EXPO_PUBLIC_UPLOAD_URL' && !value.endsWith('/_api')) return 'must end in /_api'
  return undefined
}

/** Throws with the name of every setting that is missing or malformed. */
export function checkBuildSettings(environment: Environment) {
  const problems = buildSettingNames.flatMap((name) => {
    const problem = problemWith(name, environment[name])
    return problem ? [`${name} ${problem}`] : []
  })
  if (problems.length) throw new Error(`Build settings: ${problems.join('; ')}`)
}
