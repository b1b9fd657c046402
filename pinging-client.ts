import { CodeGenerator, type ConfigPlugin, withMainApplication } from 'expo/config-plugins'

/**
 * React Native's HTTP client goes on using a connection that has died without a word, and every
 * request times out. This one pings, though no more often: a ping waits behind the photo that is
 * being sent. Without a context it has no cache, whose folder several clients would share.
 */
const client = `    com.facebook.react.modules.network.OkHttpClientProvider.apply {
      setOkHttpClientFactory {
        createClientBuilder().pingInterval(60, java.util.concurrent.TimeUnit.SECONDS).build()
      }
    }`

/** Stops the build where the template no longer has that line. */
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
