import type { Ref } from 'react'
import { type LayoutChangeEvent, View, type ViewProps } from 'react-native'

type ListCellProps = ViewProps & { onLayout: (event: LayoutChangeEvent) => void; ref?: Ref<View> }

/**
 * A row of a `FlashList`. A phone reports a row's size with a delay. If the list has become shorter
 * by then, `onLayout` throws an error, and several of them would end the app.
 */
export const ListCell = ({ onLayout, ...cell }: ListCellProps) => (
  <View
    {...cell}
    onLayout={(event) => {
      try {
        onLayout(event)
      } catch {
        // The row is gone.
      }
    }}
  />
)
