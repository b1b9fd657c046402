import type { ReactNode } from 'react'
import { Icon, type IconName } from './icon'
import { Column, Row } from './layout'
import { Text } from './text'

/** Names a card or a group of rows. */
export const Heading = ({ title, color }: { title: ReactNode; color?: string }) => (
  <Text weight="bold" size={16} color={color} accessibilityRole="header">
    {title}
  </Text>
)

type IconHeadingProps = { icon: IconName; title: string; children?: ReactNode }

/** A heading after its icon. The children are at the end of the line. */
export const IconHeading = ({ icon, title, children }: IconHeadingProps) => (
  <Row>
    <Icon name={icon} size={18} color="primary" />
    <Column grow>
      <Heading title={title} />
    </Column>
    {children}
  </Row>
)
