import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { Sheet, type SheetProps } from './sheet'

/** For long forms and details: nearly as high as the screen, even with little content. */
export function PageSheet(sheet: SheetProps) {
  const { top } = useSafeAreaInsets()
  return <Sheet closesBeside={false} {...sheet} panelStyle={{ flex: 1, marginTop: top + 12 }} />
}
