/*
 * Shows a project's daily records under their totals, and lets those with `canEdit` add, change
 * and delete them. DailyRecordEntryScreen loads the list once and gives it to both RecordList and
 * Summary, and it holds the state of the form and of the unfolded rows. Summary also counts what
 * was entered in the crop's details, so its totals can be higher than the sum of the records
 * listed below.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import {
  type DailyRecord,
  getCategory,
  isRegisteredAnimalSale,
  isHerdSale,
  moneyOf,
  useDailyRecords,
  useFarmDetail,
  useFarmRights,
  useRecordDeletion,
  useShownMoney,
  withProjectEntries,
} from '@/features/farm-records'
import { useProjectStock } from '@/features/stock'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatMoney } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column, Row, Screen } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { CurrentStockCard } from './current-stock-card'
import { NewestOnlyNote } from './newest-only-note'
import { EntryForm } from './form/entry-form'
import { RecordRow } from './record-row'
import { FIGURE_COLORS, productionSums, productionText } from './record-figures'
import type { RecordScreenProps } from './recorded-project'

/**
 * The question comes first in the dialogue. If deletionWarning has a text for the record, it
 * follows on a line of its own.
 */
const DELETE = 'هل تريد حذف هذا السجل؟'
const SUPPLIES_STAY_USED = 'تبقى المستلزمات المستخدمة مخصومة من المخزن إلى أن تُعدَّل كميتها فيه.'
const ANIMAL_STAYS_SOLD = 'سيُحذف إيراد البيع، ويبقى الحيوان مُباعاً إلى أن تُعدَّل حالته من سجله.'

/** What deleting a record does not undo. */
const deletionWarning = (record: DailyRecord) =>
  isRegisteredAnimalSale(record)
    ? ANIMAL_STAYS_SOLD
    : record.extra_data.warehouse_usages
      ? SUPPLIES_STAY_USED
      : null

/** A project's daily log: its totals, its records, and the form for a new one. */
export function DailyRecordEntryScreen({
  onBack,
  ...screen
}: RecordScreenProps & { onBack?: () => void }) {
  const { project, canEdit, currency } = screen
  const { farm } = useFarmDetail(project.farm_id)
  // A name from the caller wins. Until either name is known, the subtitle leaves it out together
  // with the bullet.
  const farmName = screen.farmName ?? farm?.name
  const list = useDailyRecords(project)
  const deletion = useRecordDeletion()
  const shown = useShownMoney(project)
  // Null means closed, `{}` opens the form for a new record, and `{ record }` opens it to edit
  // that one. The form's `visible` therefore tests the object and not the record.
  const [form, setForm] = useState<{ record?: DailyRecord } | null>(null)
  // Keyed by record id and not by position, so a row stays unfolded when a new record moves it
  // down. An id that isn't in here counts as folded.
  const [expanded, setExpanded] = useState<Record<string, boolean>>({})

  // Nothing is deleted until the dialogue calls the function it is given. The running deletion is
  // handed to reportFailure, with the title to show if it fails.
  const remove = (record: DailyRecord) =>
    platformConfirm(
      'حذف السجل',
      [DELETE, deletionWarning(record)].filter(Boolean).join('\n'),
      () => reportFailure(deletion.run(record), 'فشل الحذف'),
      'حذف',
      true,
    )

  // `canEdit` governs the add button, the form and the actions of each row. A herd sale is the
  // exception: it can't be edited or deleted here even with that right. EntryForm stays mounted
  // while it is closed and is shown through `visible`.
  return (
    <Screen>
      <Row gap={12} style={styles.band}>
        {onBack ? (
          <IconButton icon="chevron-right" label="رجوع" color="primary" onPress={onBack} />
        ) : null}
        <Column grow gap={0}>
          <Text weight="bold" size={16} numberOfLines={1} accessibilityRole="header">
            {project.name}
          </Text>
          <Text size={12} color="mutedForeground">
            {['المصاريف التشغيلية', farmName].filter(Boolean).join(' • ')}
          </Text>
        </Column>
        {canEdit ? (
          <Button
            label="إضافة"
            accessibilityLabel="إضافة سجل"
            size="sm"
            icon={<Icon name="plus" size={16} color="primaryForeground" />}
            onPress={() => setForm({})}
          />
        ) : null}
      </Row>
      <RecordList
        list={list}
        loadingMessage="جار التحميل..."
        empty={{
          icon: 'clipboard',
          title: 'لا توجد سجلات بعد',
          description: canEdit ? 'اضغط إضافة لتسجيل أول يوم' : 'لم يتم إدخال سجلات بعد',
        }}
        header={<Summary {...screen} list={list} />}
        card={(record) => (
          <RecordRow
            {...shown}
            record={record}
            currencySymbol={getCurrencySymbol(currency)}
            isExpanded={!!expanded[record.id]}
            onToggle={() => setExpanded({ ...expanded, [record.id]: !expanded[record.id] })}
            canEdit={canEdit && !isHerdSale(record)}
            onEdit={() => setForm({ record })}
            onDelete={() => remove(record)}
          />
        )}
      />
      {canEdit ? (
        <EntryForm
          project={project}
          farmName={farmName}
          currency={currency}
          record={form?.record}
          visible={!!form}
          onClose={() => setForm(null)}
        />
      ) : null}
    </Screen>
  )
}

function Summary({
  project: opened,
  canEdit,
  currency,
  list,
}: RecordScreenProps & { list: ReturnType<typeof useDailyRecords> }) {
  // The caller may pass a project without its `data`.
  const { projects } = useFarmDetail(opened.farm_id)
  // Takes the project from the farm's own list by id, as that one has the `data` with the crop's
  // entries. Until the farm is loaded, or if the id isn't found there, the caller's project is
  // used.
  const project = projects.find(({ id }) => id === opened.id) ?? opened
  const stock = useProjectStock(project)
  const { showsCosts, showsRevenue } = useShownMoney(project)
  const { isReadOnly } = useFarmRights()
  // Adds the entries from the crop's details to the daily records. With 12 records and 3 such
  // entries there are 15 rows, and since 15 is more than 12, a note below says that the totals
  // include them. The heading still counts 12.
  const rows = withProjectEntries(list.rows, [project], isReadOnly)
  // A farm may hide its production from investors.
  const hidesProduction =
    isReadOnly && rows.every(({ production_quantity }) => production_quantity === undefined)
  const symbol = getCurrencySymbol(currency)
  // Sums the combined rows and not `list.rows`, so that the money matches that note.
  const { revenue, costs } = moneyOf(rows)
  // A figure that doesn't apply is `false` and is filtered out at the end, while a sum of 0
  // remains. Livestock projects get no production figure. For a read-only reader it is also
  // missing when there are no rows at all, because `every` is true for an empty list.
  const figures = [
    !hidesProduction &&
      getCategory(project.project_type) !== 'livestock' && {
        label: 'الإنتاج',
        value: productionText(productionSums(rows, project.project_type), 1),
        color: FIGURE_COLORS.production,
      },
    showsRevenue && {
      label: 'الإيرادات',
      value: formatMoney(revenue, symbol, 0),
      color: FIGURE_COLORS.revenue,
    },
    showsCosts && {
      label: 'التكاليف',
      value: formatMoney(costs, symbol, 0),
      color: FIGURE_COLORS.costs,
    },
  ].filter((figure) => figure !== false)
  // Figures and heading wait for `isKnown`, because before that an empty list would look like
  // totals of 0. The stock comes from its own query and doesn't wait.
  return (
    <Column gap={12} style={styles.summary}>
      {list.isKnown ? <FigureTiles figures={figures} /> : null}
      {rows.length > list.rows.length ? (
        <Facts size={12} facts={[{ icon: 'layers', text: 'مع ما سُجّل في تفاصيل المحصول' }]} />
      ) : null}
      <NewestOnlyNote list={list} />
      <CurrentStockCard stock={stock.rows} canSell={canEdit} currency={currency} />
      {list.isKnown ? <Heading title={`السجلات (${list.rows.length})`} /> : null}
    </Column>
  )
}

const styles = StyleSheet.create({
  band: { paddingHorizontal: 16, paddingVertical: 6, backgroundColor: Colors.light.primaryLight },
  summary: { marginBottom: 12 },
})
