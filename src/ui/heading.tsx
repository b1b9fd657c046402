import { Text } from './text'

/** Names a card or a group of rows. */
export const Heading = ({ title, color }: { title: string; color?: string }) => (
  <Text weight="bold" size={16} color={color} accessibilityRole="header">
    {title}
  </Text>
)
