import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { Colors } from '../colors'
import { Text } from '../text'
import { BackButton } from './way-back'

type TitleBarProps = { title: string; subtitle?: string; children?: ReactNode }

/** The title of a screen that was opened from another one, between a back button and the children. */
export function TitleBar({ title, subtitle, children }: TitleBarProps) {
  return (
    <View style={styles.bar}>
      <View style={styles.edge}>
        <BackButton color="primaryForeground" />
      </View>
      <View style={styles.titles}>
        <Text
          weight="bold"
          size={17}
          color="primaryForeground"
          numberOfLines={1}
          accessibilityRole="header"
          style={styles.title}
        >
          {title}
        </Text>
        {subtitle ? (
          <Text size={12} color="primaryForeground" numberOfLines={1} style={styles.title}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      <View style={styles.edge}>{children}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingHorizontal: 8,
    backgroundColor: Colors.light.primary,
  },
  edge: { minWidth: 44, alignItems: 'center' },
  titles: { flex: 1 },
  title: { textAlign: 'center' },
})
