const path = require('node:path')
const { getDefaultConfig } = require('expo/metro-config')

// The packages are those of the app that this one is measured against.
const config = getDefaultConfig(__dirname)
config.watchFolders = [path.resolve(__dirname, '../../../node_modules')]

module.exports = config
