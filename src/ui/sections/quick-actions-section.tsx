/*
 * Turns stored items into rows of links, each with its own icon, label and colour, or `zap` and
 * `primary` without them.
 */
import { LinkRows } from '../lists/link-rows'
import { ListBlock, openRoute } from './block-parts'
import type { BlockProps } from './stored-fields'

export function QuickActionsSection({ title, content }: BlockProps) {
  return (
    <ListBlock title={title}>
      <LinkRows
        rows={content.items.map((item) => ({
          icon: item.icon('icon', 'zap'),
          label: item.text('label'),
          color: item.color('color', 'primary'),
          // An item without a route still gets a row, but the empty text stops its press before
          // `openRoute`.
          onPress: () => item.text('route') && openRoute(item.text('route')),
        }))}
      />
    </ListBlock>
  )
}
