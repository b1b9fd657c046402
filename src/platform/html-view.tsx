import { WebView } from 'react-native-webview'

export type HtmlViewProps = {
  html: string
  label: string
  /** The page's own width, for the browser: its frame ignores the page's viewport tag. */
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
