import { ActivityIndicator, Pressable, StyleSheet } from 'react-native'
import { Colors } from '../colors'
import { Icon, type IconName } from '../icon'
import { Column } from '../layout'
import { Text } from '../text'

type FailureLineProps = {
  /** Without a text, nothing is shown. */
  text: string | null | undefined
  hint?: string
  /** For a tap that does something else than read again. */
  icon?: IconName
  onRetry: () => unknown
  retrying?: boolean
  /** Over the whole width, among the bars above a list. */
  band?: boolean
}

/** Says that the data around it is incomplete or old. A tap reads it again. */
export function FailureLine({
  text,
  hint = 'إعادة المحاولة',
  icon = 'refresh-cw',
  onRetry,
  retrying,
  band,
}: FailureLineProps) {
  if (!text) return null
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={`${text}: ${hint}`}
      onPress={() => onRetry()}
      style={({ pressed }) => [styles.line, !band && styles.boxed, pressed && styles.pressed]}
    >
      {retrying ? (
        <ActivityIndicator size={18} color={Colors.light.danger} />
      ) : (
        <Icon name={icon} size={18} color="danger" />
      )}
      <Column grow gap={0}>
        <Text role="alert" weight="bold" size={13} color="danger">
          {text}
        </Text>
        <Text size={12} color="danger">
          {hint}
        </Text>
      </Column>
    </Pressable>
  )
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 6,
    backgroundColor: Colors.light.dangerLight,
  },
  boxed: { borderWidth: 1, borderRadius: Colors.radius, borderColor: Colors.light.danger },
  pressed: { opacity: 0.6 },
})
