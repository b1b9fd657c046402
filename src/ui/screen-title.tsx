import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { Heading } from './heading'
import { Row } from './layout'

/** Names a screen under the app's own header; what can be done there stands at its end. */
export const ScreenTitle = ({ title, children }: { title: string; children?: ReactNode }) => (
  <Row style={styles.title}>
    <Heading title={title} />
    {children}
  </Row>
)

const styles = StyleSheet.create({
  title: { justifyContent: 'space-between', paddingHorizontal: 16, paddingTop: 8 },
})
