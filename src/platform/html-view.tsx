import { WebView } from 'react-native-webview'

export type HtmlViewProps = {
  html: string
  label: string
  /** What the page's own viewport says, which a browser's frame doesn't read. */
  pageWidth: number
}

/** Shows a page as wide as the room that it has, and runs no script of it. */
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
