/*
 * Lists the kinds of animal that a herd can sell and opens the sale dialog for the one pressed.
 * Most kinds go straight to SellDialog, where a number is typed; calves first go through a sheet
 * that picks one, if any are registered. The state holds just a type and a calf's id, and the row
 * and the calf are looked up again on each render, so an open dialog follows refreshed data.
 */
import { useState } from 'react'
import { type FarmProject, type ProjectSummary, unsoldCalves } from '@/features/farm-records'
import { formatFigure } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { OptionSheet } from '@/ui/fields/option-sheet'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { ActionBtn } from '../register/action-btn'
import { saleRows } from './herd-figures'
import { calfDetail, calfName, SellDialog } from './sell-dialog'

type HerdSaleCardProps = { project: FarmProject; summary?: ProjectSummary; currencySymbol: string }

/** Sells a number of animals of one kind, or one of the registered calves. */
export function HerdSaleCard({ project, summary, currencySymbol }: HerdSaleCardProps) {
  // Null means that no sale is under way: no row then matches, SellDialog gets no `row` and stays
  // closed. Both ways of starting a sale end by setting this.
  const [sale, setSale] = useState<{ type: string; calfId?: string } | null>(null)
  const [isPicking, setPicking] = useState(false)
  const rows = saleRows(project, summary)
  const calves = unsoldCalves(project)
  const calf = calves.find(({ id }) => id === sale?.calfId)
  // If a colleague has sold this calf, the dialog closes: without `calf` it would sell any other.
  const isGone = !!sale?.calfId && !calf

  return (
    <TitledCard title="بيع من القطيع الرئيسي" icon="shopping-cart">
      <Text size={12} color="mutedForeground">
        اختر النوع والكمية لتسجيل عملية البيع وخصم الكمية من الرصيد
      </Text>
      {rows.map(({ saleType, label, count, available, color }) => {
        // Registered calves are sold one by one, by id and not by number. The button therefore
        // stays enabled as long as one is unsold, even with an available balance of 0; the other
        // kinds are disabled at 0.
        const picksCalf = saleType === 'calf' && calves.length > 0
        const byCount = saleType === 'calf' ? 'بيع من العجول' : 'بيع من القطيع'
        const action = picksCalf ? `بيع المواليد (${calves.length})` : byCount
        return (
          <Row key={saleType}>
            <Column grow>
              <Text weight="bold" color={color}>{`${label}: ${formatFigure(count)}`}</Text>
            </Column>
            <ActionBtn
              label={action}
              spoken={`${action} — ${label}`}
              icon="tag"
              color={color}
              disabled={!picksCalf && available === 0}
              onPress={() => (picksCalf ? setPicking(true) : setSale({ type: saleType }))}
            />
          </Row>
        )
      })}
      <OptionSheet
        visible={isPicking}
        onClose={() => setPicking(false)}
        title="اختر عجلاً للبيع"
        options={calves.map((one) => ({
          value: one.id,
          label: calfName(one),
          detail: calfDetail(one),
        }))}
        emptyText="لا توجد عجول متاحة"
        value=""
        onChoose={({ value }) => setSale({ type: 'calf', calfId: value })}
      />
      <SellDialog
        project={project}
        calf={calf}
        currencySymbol={currencySymbol}
        row={isGone ? undefined : rows.find(({ saleType }) => saleType === sale?.type)}
        onClose={() => setSale(null)}
      />
    </TitledCard>
  )
}
