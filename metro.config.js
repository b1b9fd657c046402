const path = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// The offline store runs on SQLite compiled to WebAssembly in the browser.
config.resolver.assetExts.push('wasm')
// The local server and its data never belong to the app.
const ownFolder = (name) => {
  const folder = path.join(__dirname, name) + path.sep
  return new RegExp(`^${folder.replace(/[^\w]/g, '\\$&')}`)
}
config.resolver.blockList = [
  config.resolver.blockList,
  ['server', 'testing', 'journeys', '.data', '.cache', 'dist', 'android'].map(ownFolder),
  /\.test\.tsx?$/,
].flat()
// The validation library contains its messages in some fifty languages; the app has its own.
const isMessages = ({ originModulePath: from }, name) =>
  /^\.\.\/locales\/index\./.test(name) && /[/\\]zod[/\\]/.test(from)
// In the browser SQLite's worker runs inside one of the app's own.
const sqliteWeb = path.join(path.dirname(require.resolve('expo-sqlite/package.json')), 'web')
const sqliteWorker = path.join(sqliteWeb, 'worker.ts')
const ownWorker = path.join(__dirname, 'src/platform/database-worker.js')
config.resolver.resolveRequest = (context, name, platform) => {
  if (isMessages(context, name)) return { type: 'empty' }
  if (name === './worker' && context.originModulePath.startsWith(sqliteWeb))
    return { type: 'sourceFile', filePath: ownWorker }
  if (name === 'sqlite-worker') return { type: 'sourceFile', filePath: sqliteWorker }
  return context.resolveRequest(context, name, platform)
}
// The compiled code contains the build's settings, so other settings need another cache.
config.cacheVersion = JSON.stringify(
  Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
)

// A module runs only when it is first used, because most are not needed for the first screen.
const { getTransformOptions } = config.transformer
config.transformer.getTransformOptions = async (...request) => {
  const { transform, ...rest } = await getTransformOptions(...request)
  return { ...rest, transform: { ...transform, inlineRequires: true } }
}

module.exports = config
