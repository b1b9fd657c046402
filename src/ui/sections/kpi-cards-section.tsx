/*
 * Draws stored figures as cards, two to a line, each opening its route when it has one.
 */
import { FigureCard } from '../figures/figure-card'
import { ListBlock, openRoute, TwoToALine } from './block-parts'
import type { BlockProps } from './stored-fields'

/**
 * Without a route the card gets no press handler at all, rather than one that does nothing. Two
 * cards of 47.5% leave 5% of the line between them.
 */
export function KpiCardsSection({ title, content }: BlockProps) {
  return (
    <ListBlock title={title}>
      <TwoToALine>
        {content.items.map((item, place) => {
          const route = item.text('route')
          return (
            <FigureCard
              key={place}
              icon={item.icon('icon', 'bar-chart-2')}
              color={item.color('color', 'primary')}
              value={item.text('value')}
              label={item.text('label')}
              note={item.text('subtitle')}
              onPress={route ? () => openRoute(route) : undefined}
              style={{ width: '47.5%' }}
            />
          )
        })}
      </TwoToALine>
    </ListBlock>
  )
}
