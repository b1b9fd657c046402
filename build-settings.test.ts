/*
 * Checks which settings stop a build, how versions are numbered and when updates may be on. The
 * functions take their environment as an argument, so the tests pass plain objects and leave
 * process.env alone.
 */
import path from 'node:path'
import { checkBuildSettings, readUpdateSettings, versionCodeOf } from './build-settings'

/**
 * Passes as a release as it stands; the tests copy it and spoil one setting, so that an error has
 * one cause.
 */
const good = {
  EXPO_PUBLIC_API_URL: 'https://farms.example/api',
  EXPO_PUBLIC_UPLOAD_URL: 'https://files.example/_api',
  EXPO_PUBLIC_PROJECT_URL: 'https://project.example',
  EXPO_PUBLIC_ANON_KEY: 'public-key',
}

test('a release needs HTTPS addresses; a build for the local server does not', () => {
  expect(() => checkBuildSettings(good)).not.toThrow()
  for (const address of ['/api', 'http://farms.example/api']) {
    const local = { ...good, EXPO_PUBLIC_API_URL: address }
    expect(() => checkBuildSettings(local)).toThrow('EXPO_PUBLIC_API_URL must be an https address')
    expect(() => checkBuildSettings({ ...local, LOCAL_BUILD: '1' })).not.toThrow()
  }
})

test('a newer version has a higher code', () => {
  const codes = ['1.5.4', '1.5.10', '1.6.0', '2.0.0'].map(versionCodeOf)
  expect(codes).toEqual([10504, 10510, 10600, 20000])
  // Each part has two digits: 1.5.10 gives (1 × 100 + 5) × 100 + 10 = 10510. A part of 100 would
  // spill over, and 1.100.0 would get 20000, the code of 2.0.0.
  expect(() => versionCodeOf('1.100.0')).toThrow('1.100.0')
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
  const UPDATES_CERTIFICATE = path.resolve(__dirname, '../certificate.pem')
  expect(readUpdateSettings({})).toEqual({ enabled: false })
  // The certificate goes in as a full path and has to come out relative to the project's folder.
  expect(readUpdateSettings({ UPDATES_URL, UPDATES_CERTIFICATE })).toMatchObject({
    url: UPDATES_URL,
    codeSigningCertificate: path.join('..', 'certificate.pem'),
  })
  expect(() => readUpdateSettings({ UPDATES_URL })).toThrow('UPDATES_CERTIFICATE')
  const UNSAFE_URL = 'http://updates.example'
  expect(() => readUpdateSettings({ UPDATES_URL: UNSAFE_URL, UPDATES_CERTIFICATE })).toThrow('URL')
})
