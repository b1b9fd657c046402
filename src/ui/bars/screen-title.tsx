import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Heading } from '../heading'
import { Row } from '../layout'
import { WayBack } from './way-back'

/**
 * A screen's title, under the app's header. The children are at its end, or below it if the text is
 * large. On a screen without a tab, there is a back button before it.
 */
export const ScreenTitle = ({ title, children }: { title: ReactNode; children?: ReactNode }) => (
  <Row wrap style={styles.title}>
    <Row style={styles.name}>
      <WayBack />
      <View style={styles.words}>
        <Heading title={title} />
      </View>
    </Row>
    {children}
  </Row>
)

const styles = StyleSheet.create({
  title: { paddingHorizontal: 16, paddingTop: 8 },
  name: { flexGrow: 1, flexShrink: 1 },
  words: { flexShrink: 1 },
})
