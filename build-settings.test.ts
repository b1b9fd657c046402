import { checkBuildSettings, readUpdateSettings } from './build-settings'

const good = {
  EXPO_PUBLIC_API_URL: 'https://farms.example/api',
  EXPO_PUBLIC_UPLOAD_URL: 'https://files.example/_api',
  EXPO_PUBLIC_PROJECT_URL: 'https://project.example',
  EXPO_PUBLIC_ANON_KEY: 'public-key',
}

test('a complete set of settings passes, with full addresses or paths on the page’s own origin', () => {
  expect(() => checkBuildSettings(good)).not.toThrow()
  const local = { ...good, EXPO_PUBLIC_API_URL: '/api', EXPO_PUBLIC_PROJECT_URL: '/' }
  expect(() => checkBuildSettings(local)).not.toThrow()
})

test.each([
  ['EXPO_PUBLIC_API_URL', undefined],
  ['EXPO_PUBLIC_API_URL', 'https://farms.example'],
  ['EXPO_PUBLIC_UPLOAD_URL', 'files.example/_api'],
  ['EXPO_PUBLIC_PROJECT_URL', 'ftp://project.example'],
  ['EXPO_PUBLIC_ANON_KEY', ' '],
])('a build without a proper %s stops with its name', (name, value) => {
  expect(() => checkBuildSettings({ ...good, [name]: value })).toThrow(name)
})

test('updates are off by default, and never on without HTTPS and a signature', () => {
  const UPDATES_URL = 'https://updates.example/tarvio'
  const UPDATES_CERTIFICATE = './certificate.pem'
  expect(readUpdateSettings({})).toEqual({ enabled: false })
  expect(readUpdateSettings({ UPDATES_URL, UPDATES_CERTIFICATE })).toMatchObject({
    url: UPDATES_URL,
    codeSigningCertificate: UPDATES_CERTIFICATE,
  })
  expect(() => readUpdateSettings({ UPDATES_URL })).toThrow('UPDATES_CERTIFICATE')
  const UNSAFE_URL = 'http://updates.example'
  expect(() => readUpdateSettings({ UPDATES_URL: UNSAFE_URL, UPDATES_CERTIFICATE })).toThrow('URL')
})
