import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { Heading } from './heading'
import { Column, Row } from './layout'
import { WayBack } from './way-back'

/**
 * Names a screen under the app's own header. What can be done there stands at its end, and on a
 * screen that is no tab the way back at its start.
 */
export const ScreenTitle = ({ title, children }: { title: string; children?: ReactNode }) => (
  <Row style={styles.title}>
    <WayBack />
    <Column grow>
      <Heading title={title} />
    </Column>
    {children}
  </Row>
)

const styles = StyleSheet.create({
  title: { paddingHorizontal: 16, paddingTop: 8 },
})
