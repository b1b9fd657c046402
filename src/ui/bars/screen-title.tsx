import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Heading } from '../heading'
import { Row } from '../layout'
import { WayBack } from './way-back'

/**
 * Names a screen under the app's own header. What can be done there stands at its end, or under it
 * where the letters are large, and on a screen that is no tab the way back at its start.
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
