import type { Ref } from 'react'
import { type LayoutChangeEvent, View, type ViewProps } from 'react-native'

type ListCellProps = ViewProps & { onLayout: (event: LayoutChangeEvent) => void; ref?: Ref<View> }

/**
 * Holds a row of a `FlashList`. A phone tells of a row's size a moment later, when a shorter list may
 * have taken its place: the list then fails, and several such rows would end the app.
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
