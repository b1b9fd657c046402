import { WebView } from 'react-native-webview'

export type HtmlViewProps = {
  html: string
  label: string
  /** The width in the page's viewport tag, which a browser's frame ignores. */
  pageWidth: number
}

/** Fits a page to the available width, and runs none of its scripts. */
export const HtmlView = ({ html, label }: HtmlViewProps) => (
  <WebView
    accessibilityLabel={label}
    source={{ html }}
    javaScriptEnabled={false}
    originWhitelist={['*']}
    scalesPageToFit
    textZoom={100}
  />
)
