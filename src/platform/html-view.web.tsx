/*
 * Shows a page in a sandboxed frame of fixed width, scaled to the width that layout reports.
 */
import { useState } from 'react'
import { View } from 'react-native'
import type { HtmlViewProps } from './html-view'

export function HtmlView({ html, label, pageWidth }: HtmlViewProps) {
  const [width, setWidth] = useState(pageWidth)
  // With 400 of 800 the scale is 0.5, so the frame is 200% high and fills the view once shrunk.
  const scale = width / pageWidth
  return (
    <View
      style={{ flex: 1, overflow: 'hidden' }}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width || pageWidth)}
    >
      <iframe
        title={label}
        sandbox=""
        srcDoc={html}
        style={{
          position: 'absolute',
          width: pageWidth,
          height: `${100 / scale}%`,
          border: 0,
          transform: `scale(${scale})`,
          transformOrigin: 'top right',
        }}
      />
    </View>
  )
}
