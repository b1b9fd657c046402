import { ActivityIndicator, Pressable, StyleSheet } from 'react-native'
import { Colors } from '../colors'
import { Icon, type IconName } from '../icon'
import { Column } from '../layout'
import { Text } from '../text'

type FailureLineProps = {
  /** Without one there is no line. */
  text: string | null | undefined
  hint?: string
  /** What the tap does, where it doesn't read again. */
  icon?: IconName
  onRetry: () => unknown
  retrying?: boolean
  /** From edge to edge, among the bars above a list. */
  band?: boolean
}

/** Says that what stands around it is not all there is, or not the newest; a tap reads again. */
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
