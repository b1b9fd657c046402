const { getDefaultConfig } = require('expo/metro-config')

const config = getDefaultConfig(__dirname)

// The offline store runs on SQLite compiled to WebAssembly in the browser.
config.resolver.assetExts.push('wasm')
// The local server and its data never belong to the app.
config.resolver.blockList = [/[/\\]server[/\\].*/, /[/\\]\.data[/\\].*/, /\.test\.tsx?$/]

module.exports = config
