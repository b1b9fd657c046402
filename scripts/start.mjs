/*
 * Installs the packages, makes sure that the port is free, builds the app, then runs the server in
 * this same process.
 */
import { localSettings } from './local-settings.mjs'
import { installPackages } from './packages.mjs'
import { port, requireFree } from './ports.mjs'

installPackages()
await requireFree(port)

try {
  // Imported only here, because these modules need the packages.
  const { buildApp } = await import('./build-app.mjs')
  // Must come before the server's import, so that its modules find these settings when they load.
  Object.assign(process.env, localSettings, { APP_FOLDER: buildApp() })
  await import('tsx')
  await import('../server/main.ts')
} catch (error) {
  console.error(error.message)
  process.exit(1)
}
