/*
 * Draws one account as a card that can be pressed, with its role's colour on the avatar and its
 * role's badge beside the name. It only displays what it is given and leaves the press to the
 * caller.
 */
import { View } from 'react-native'
import { leftToRight } from '@/lib/text/left-to-right'
import { Avatar } from '@/ui/avatar'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { Column, Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { type AppUser, ROLE_BADGE_COLORS, ROLE_BADGES } from './app-user'

type UserCardProps = {
  /**
   * Four fields are required, and the others may be missing. Without a phone number or
   * `custom_modules`, the card leaves out that fact or badge.
   */
  user: Pick<AppUser, 'full_name' | 'email' | 'role' | 'is_active'> & Partial<AppUser>
  onPress: () => void
}

/**
 * Also used by ModuleControl, so both places mark a customised account alike.
 */
export const CustomBadge = () => <Badge size="sm" label="مخصص" variant="warning" />

export function UserCard({ user, onPress }: UserCardProps) {
  // The dot tells the state by colour alone, so its `aria-label` says the same in words.
  const dotColor = user.is_active ? HUES.green : '#d1d5db'
  return (
    <Card padding={12} onPress={onPress}>
      <Row gap={12}>
        <Avatar name={user.full_name || 'U'} color={ROLE_BADGE_COLORS[user.role]} size={44} />
        <Column grow gap={2}>
          <Row wrap gap={6}>
            <Text weight="bold">{user.full_name}</Text>
            <StatusBadge of={ROLE_BADGES} status={user.role} />
            {user.custom_modules ? <CustomBadge /> : null}
          </Row>
          <Facts
            facts={[
              { icon: 'mail', text: user.email },
              { icon: 'phone', text: user.phone && leftToRight(user.phone) },
            ]}
          />
        </Column>
        <View
          role="img"
          aria-label={user.is_active ? 'نشط' : 'غير نشط'}
          style={{ width: 10, height: 10, borderRadius: 5, backgroundColor: dotColor }}
        />
      </Row>
    </Card>
  )
}
