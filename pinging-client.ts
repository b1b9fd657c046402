import { CodeGenerator, type ConfigPlugin, withMainApplication } from 'expo/config-plugins'

/**
 * React Native's HTTP client keeps using a connection that has died silently, and every request
 * times out. This client notices it by pings, but only once a minute, because a ping waits behind a
 * photo that is being sent. Made without a context, it has no cache, whose folder several clients
 * would share.
 */
const client = `    com.facebook.react.modules.network.OkHttpClientProvider.apply {
      setOkHttpClientFactory {
        createClientBuilder().pingInterval(60, java.util.concurrent.TimeUnit.SECONDS).build()
      }
    }`

/** Stops the build when the template no longer has the line `loadReactNative(this)`. */
export const withPingingClient: ConfigPlugin = (config) =>
  withMainApplication(config, (application) => {
    const { modResults } = application
    modResults.contents = CodeGenerator.mergeContents({
      src: modResults.contents,
      newSrc: client,
      tag: 'pinging-client',
      anchor: /^ *loadReactNative\(this\)/,
      offset: 0,
      comment: '    //',
    }).contents
    return application
  })
