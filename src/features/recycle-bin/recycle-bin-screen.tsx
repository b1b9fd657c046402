/*
 * Shows the archived records to admin-like roles and lets those who may manage restore them or
 * delete them for good. One reading of the trash feeds the chips, the rows and the count on the
 * purge buttons, and the pressed chip only narrows the rows. The cards and the purge buttons share
 * one set of writes, so their busy states agree. Each write is confirmed in a dialog first and
 * then goes through `reportFailure`, whose answer decides whether a success message follows.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { ADMIN_ROLES, isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useMayManage } from '@/lib/use-may-manage'
import { ActionButton } from '@/ui/action-button'
import { Colors } from '@/ui/colors'
import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FilterChips } from '@/ui/lists/filter-chip'
import { IconButton } from '@/ui/icon-button'
import { Column, Row, Screen } from '@/ui/layout'
import { NotAllowed } from '@/ui/states/not-allowed'
import { Facts } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { TitleBar } from '@/ui/bars/title-bar'
import { useSingleRun } from '@/ui/use-single-run'
import { keyOf, type TrashItem, useTrash, useTrashWrites } from './trash'
import { TrashCard } from './trash-card'

/**
 * Ends a question that the caller begins with a name or a count. The question mark is already in
 * here.
 */
const FOR_GOOD = 'نهائياً؟ لا يمكن التراجع عن هذا الإجراء.'

/**
 * The role is checked outside `Bin`, so the hooks in `Bin`, with the reading of the trash, never
 * run for other roles.
 */
export const RecycleBinScreen = () => (isAdminLike(useAuth().role) ? <Bin /> : <NotAllowed />)

/** «الكل», then each type in the order of its first item; each with its count. */
function typeChips(items: TrashItem[]) {
  // A Map keeps the order of first insertion, and setting a known key again does not move it.
  const types = new Map<string, { label: string; count: number }>()
  for (const { type, typeLabel } of items) {
    // The first item of a type sets its label, and later ones only add to the count. Items of
    // types farms, assets, farms give farms 2 and assets 1.
    const { label = typeLabel ?? type, count = 0 } = types.get(type) ?? {}
    types.set(type, { label, count: count + 1 })
  }
  return [
    { value: 'all', label: `الكل (${items.length})` },
    ...[...types].map(([value, { label, count }]) => ({ value, label: `${label} (${count})` })),
  ]
}

function Bin() {
  const { data: items = [], ...trash } = useTrash()
  const writes = useTrashWrites()
  const mayManage = useMayManage()
  // Keeps the pressed type even after its last item has gone, so the filter applies again if such
  // an item comes back.
  const [chosen, setChosen] = useState('all')
  // A type without items has no chip. Show all then, or the bin looks empty.
  const type = items.some((item) => item.type === chosen) ? chosen : 'all'
  // Two tables may hold the same id, so a row is identified by type and id together.
  const rows = items
    .filter((item) => type === 'all' || item.type === type)
    .map((item) => ({ id: keyOf(item), item }))

  const restore = async (item: TrashItem) => {
    if (await reportFailure(writes.restore(item), 'فشلت الاستعادة'))
      platformAlert('تم', 'تمت استعادة العنصر بنجاح')
  }
  // One flag disables both buttons of a card, because `isBusy` covers a running restore as well as
  // a running purge of that item.
  const actionsFor = (item: TrashItem) => ({
    disabled: writes.isBusy(item),
    onRestore: () =>
      platformConfirm(
        'استعادة العنصر',
        `هل تريد استعادة "${item.name}"؟`,
        () => restore(item),
        'استعادة',
      ),
    onPurge: () =>
      platformConfirm(
        'حذف نهائي',
        `هل تريد حذف "${item.name}" ${FOR_GOOD}`,
        () => reportFailure(writes.purge(item), 'فشل الحذف النهائي'),
        'حذف نهائي',
        true,
      ),
  })

  return (
    <Screen>
      <TitleBar title="سلة المحذوفات">
        <IconButton
          icon="refresh-cw"
          label="تحديث"
          color="primaryForeground"
          onPress={() => reportFailure(trash.refresh())}
        />
      </TitleBar>
      <Column style={styles.notice}>
        <Facts facts={[{ icon: 'clock', text: 'العناصر تُحذف نهائياً بعد 10 أيام' }]} />
        {mayManage ? (
          <PurgeButtons count={items.length} reread={trash.refresh} {...writes} />
        ) : null}
      </Column>
      {items.length > 0 ? (
        <FilterChips
          options={typeChips(items)}
          value={type}
          onChange={(pressed) => setChosen(pressed === type ? 'all' : pressed)}
        />
      ) : null}
      <RecordList
        filterKey={type}
        list={{ ...trash, rows }}
        empty={{
          icon: 'trash-2',
          title: 'سلة المحذوفات فارغة',
          description: 'لا توجد عناصر محذوفة حديثاً',
        }}
        card={({ item }) => (
          <TrashCard item={item} actions={mayManage ? actionsFor(item) : undefined} />
        )}
      />
    </Screen>
  )
}

/**
 * The writes come from `Bin` rather than from a second call of the hook, so there is one running
 * state for both.
 */
type PurgeButtonsProps = ReturnType<typeof useTrashWrites> & {
  /**
   * Counts the whole bin, not the filtered rows, since deleting all ignores the chosen chip.
   */
  count: number
  reread: ReturnType<typeof useTrash>['refresh']
}

function PurgeButtons({ count, reread, purgeMany, isPurgingMany }: PurgeButtonsProps) {
  // Only the button for expired items needs this second check. Deleting all rests on the check
  // already made in `Bin`.
  const mayPurgeExpired = useMayManage(ADMIN_ROLES)
  const purge = async (which: 'expired' | 'all', failure?: string) => {
    // The promise is kept because it is awaited twice: first to learn whether it failed, then for
    // its number. The second await sends nothing again.
    const purging = purgeMany(which)
    if (!(await reportFailure(purging, failure))) return
    const { data: deleted } = await purging
    // Zero is an ordinary result when clearing expired items, but after deleting all it means that
    // nothing went, so it gets a warning instead.
    if (deleted || which === 'expired') platformAlert('تم', `تم حذف ${deleted} عنصر نهائياً`)
    else platformAlert('تنبيه', 'لم يتم حذف أي عنصر. قد تكون العناصر محمية أو جرى حذفها مسبقاً.')
  }
  const askForExpired = () =>
    platformConfirm(
      'تنظيف تلقائي',
      'هل تريد حذف جميع العناصر المنتهية (مضى عليها أكثر من 10 أيام) نهائياً؟',
      () => purge('expired', 'فشل التنظيف'),
      'تنظيف',
      true,
    )
  // Reads the bin again, so that the question names the current number of items.
  const askForAll = useSingleRun(async () => {
    const reading = reread()
    if (!(await reportFailure(reading))) return
    // Takes the number from this reading, not from `count`, which dates from the last render. An
    // empty bin ends here without a question.
    const { length } = (await reading).data ?? []
    if (length === 0) return
    platformConfirm(
      'حذف الكل نهائياً',
      `هل تريد حذف جميع العناصر (${length}) من سلة المحذوفات ${FOR_GOOD}`,
      () => purge('all'),
      'حذف الكل',
      true,
    )
  })

  return (
    <Row>
      {mayPurgeExpired ? (
        <ActionButton
          color="warning"
          label="تنظيف المنتهية"
          loading={isPurgingMany}
          onPress={askForExpired}
        />
      ) : null}
      <ActionButton
        color="destructive"
        label="حذف الكل"
        loading={isPurgingMany || askForAll.running}
        disabled={count === 0}
        onPress={() => askForAll.run()}
      />
    </Row>
  )
}

const styles = StyleSheet.create({
  notice: { paddingHorizontal: 16, paddingVertical: 8, backgroundColor: Colors.light.card },
})
