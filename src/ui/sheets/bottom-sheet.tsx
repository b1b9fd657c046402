import { useWindowDimensions } from 'react-native'
import { Sheet, type SheetProps } from './sheet'

type BottomSheetProps = SheetProps & {
  /** The largest part of the window's height that the sheet may take. */
  reach?: number
}

/** For choices and short forms: as high as its content. */
export function BottomSheet({ reach = 0.85, ...sheet }: BottomSheetProps) {
  const { height } = useWindowDimensions()
  return <Sheet {...sheet} panelStyle={{ maxHeight: height * reach }} />
}
