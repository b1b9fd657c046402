/*
 * Lists what a farm has in stock, one row for each item, with a warning look for stock below zero.
 * Each row is matched to its project by id, which supplies the name, a type for finding the unit
 * and the optional action. Rows without a matching project are still shown, but without the
 * action.
 */
import type { ReactNode } from 'react'
import { type FarmProject, inferStockUnit } from '@/features/farm-records'
import { type ProjectInventory, StockText } from '@/features/stock'
import { amountOf } from '@/lib/amount'
import type { Waiting } from '@/lib/records'
import { Colors } from '@/ui/colors'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'

type StockCardProps = {
  /**
   * Rows may still wait to be sent, and those get a badge.
   */
  stock: Waiting<ProjectInventory>[]
  projects: FarmProject[]
  /** Shown under each row whose project is known. */
  action?: (row: ProjectInventory, project: FarmProject) => ReactNode
}

const OVERSOLD = { backgroundColor: Colors.light.dangerLight, borderRadius: 6, padding: 6 }

/** The farm's current stock. Without any, the card is left out. */
export function StockCard({ stock, projects, action }: StockCardProps) {
  // Compares with zero instead of asking for more, so that oversold items stay in the list. Stocks
  // of 5, 0 and -2 leave two rows.
  const rows = stock.filter((row) => amountOf(row.current_stock) !== 0)
  if (rows.length === 0) return null
  return (
    <TitledCard title="المخزون الحالي">
      {rows.map((row) => {
        // Undefined if the project isn't among those given, for example after it was deleted. The
        // row's own `project_name` is then used, and after that a fixed text.
        const project = projects.find(({ id }) => id === row.project_id)
        // Empty parts are removed before joining, so a row without an item name doesn't end in a
        // dash. The result also serves as the group's accessible label.
        const name = [project?.name ?? row.project_name ?? 'مشروع محذوف', row.item_name]
          .filter(Boolean)
          .join(' — ')
        // Switches the icon, its colour and the background together, so the warning doesn't rest
        // on colour alone.
        const isOversold = amountOf(row.current_stock) < 0
        return (
          <Column
            key={row.id}
            gap={6}
            role="group"
            aria-label={name}
            style={isOversold && OVERSOLD}
          >
            <Row>
              <Icon
                name={isOversold ? 'alert-triangle' : 'box'}
                size={16}
                color={isOversold ? 'danger' : 'info'}
              />
              <Text style={{ flex: 1 }}>{name}</Text>
              <StockText
                value={row.current_stock}
                unit={inferStockUnit(row.stock_unit, row.project_type ?? project?.project_type)}
              />
            </Row>
            {row.waiting ? <WaitingBadge /> : null}
            {project && action?.(row, project)}
          </Column>
        )
      })}
    </TitledCard>
  )
}
