/*
 * Shows a farm's infrastructure checklist: a summary with progress and costs, then one card per
 * section of INFRA_SECTIONS. Two exported tabs configure the same inner component with their own
 * status table and scoring, and only one of them syncs saved sections into phases. Loaded items
 * are matched to sections by key, and an open section gets an editor whose save and delete actions
 * go through useChecklistWrites. The key of the open section is the only local state, so at most
 * one editor is open at a time.
 */
import { useState } from 'react'
import { sumOf } from '@/lib/amount'
import { isOnServer, type Waiting } from '@/lib/records'
import { HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { withWhatFailed, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { formatPrice } from '@/ui/format'
import { Column, Row } from '@/ui/layout'
import { Loaded } from '@/ui/states/loaded'
import type { StatusTable } from '@/ui/status-badge'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { infraScore, type InfrastructureItem, itemOf, phaseOf } from './infra-items'
import { INFRA_SECTIONS } from './infra-sections'
import { meanPercent, percentOfStatus } from '../phases/phases'
import { ProgressCard } from '../progress-card'
import { INFRA_STATUS, INFRA_STATUS_MANAGE } from '../statuses'
import { useChecklist, useChecklistWrites } from './use-checklist'
import { useFarmPhases } from '../phases/use-farm-phases'
import { SectionCard } from './section-card'
import { SectionEditor } from './section-editor'

type TabProps = { farmId: string; canEdit: boolean; currency: string | null | undefined }

/** The checklist on the establishment's own page: saving a section also updates its phase. */
export const InfraTab = (props: TabProps) => (
  <Checklist {...props} statuses={INFRA_STATUS} score={infraScore} syncsPhases />
)

/** The checklist as a tab of a farm's page: it never touches the phases. */
export const InfrastructureChecklistTab = ({
  farmFlowType,
  ...props
}: TabProps & { farmFlowType: string | null }) => (
  <Checklist
    {...props}
    statuses={farmFlowType === 'manage' ? INFRA_STATUS_MANAGE : INFRA_STATUS}
    score={percentOfStatus}
    deletesInEditor
  />
)

type ChecklistProps = TabProps & {
  /** The first status is that of a section without an item. */
  statuses: StatusTable
  /** The percentage for a status. Only the establishment's own page counts "installed". */
  score: (status: string | undefined) => number
  /**
   * Loads the farm's phases and hands them to the writes. Without it the writes get undefined,
   * which differs from the empty list they get while phases are still loading.
   */
  syncsPhases?: boolean
  /**
   * Offers deletion in the editor as well; the card offers it either way.
   */
  deletesInEditor?: boolean
}

type Item = Waiting<InfrastructureItem>

function Checklist(props: ChecklistProps) {
  const { farmId, canEdit, currency, statuses, score, syncsPhases = false, deletesInEditor } = props
  const checklist = useChecklist(farmId)
  const { data: phases = [] } = useFarmPhases(farmId, { enabled: syncsPhases })
  const writes = useChecklistWrites(farmId, checklist.data ?? [], syncsPhases ? phases : undefined)
  const [openKey, setOpenKey] = useState<string | null>(null)
  const symbol = getCurrencySymbol(currency)

  // Deletes only once the user confirms. The label in the question is the one stored with the
  // item.
  const remove = ({ id, label }: Item) =>
    platformConfirm(
      'حذف',
      `مسح بيانات "${label}"؟`,
      () => reportFailure(writes.remove(id), 'فشل الحذف'),
      'حذف',
      true,
    )

  // Walks through the sections, not the items, so a section for which nothing was entered still
  // gets a card and the order is that of INFRA_SECTIONS.
  const cards = (items: Item[]) =>
    INFRA_SECTIONS.map((section) => {
      const { key } = section
      const item = itemOf(items, key)
      // Needs the right to edit, an existing item and one that isOnServer accepts, since the
      // deletion is addressed by the item's id.
      const canDelete = canEdit && item && isOnServer(item)
      // A save may end after another section was opened.
      const close = () => setOpenKey((open) => (open === key ? null : open))
      const shown = { section, item, statuses, symbol }
      // Empty when phases are not synced or the section has none. Pumps and filters share a phase,
      // so both get the same value here.
      const phaseStatus = (syncsPhases && phaseOf(phases, key)?.status) || ''
      // Falsy unless this section is open, which the toggle below relies on to choose between
      // opening and closing. The first status is that of the phase if the table knows it, and
      // otherwise the table's first key, so the order of the keys in a status table matters.
      const editor = canEdit && openKey === key && (
        <SectionEditor
          {...shown}
          firstStatus={phaseStatus in statuses ? phaseStatus : Object.keys(statuses)[0]!}
          save={(values, changes) =>
            withWhatFailed(writes.save({ section, item, values, changes }), 'فشل الحفظ')
          }
          onDelete={
            canDelete && deletesInEditor
              ? () => {
                  // Closes before the question appears, so the editor stays closed even if the
                  // user then declines.
                  close()
                  remove(item)
                }
              : undefined
          }
          onClose={close}
        />
      )
      // Without the right to edit there is no toggle, so the card can't open an editor.
      return (
        <SectionCard
          key={key}
          {...shown}
          editor={editor}
          onToggle={canEdit ? () => setOpenKey(editor ? null : key) : undefined}
          onDelete={canDelete ? () => remove(item) : undefined}
        />
      )
    })

  return (
    <Loaded record={checklist} loadingMessage="جار التحميل...">
      {(items) => (
        <TabPage>
          <Summary items={items} score={score} symbol={symbol} />
          {cards(items)}
        </TabPage>
      )}
    </Loaded>
  )
}

type SummaryProps = Pick<ChecklistProps, 'score'> & { items: Item[]; symbol: string }

function Summary({ items, score, symbol }: SummaryProps) {
  // One status per section, undefined where nothing was entered. Those sections count in the mean
  // too, unlike in infraProgress, so the score function must accept undefined.
  const statuses = INFRA_SECTIONS.map(({ key }) => itemOf(items, key)?.status)
  const completed = statuses.filter((status) => status === 'completed').length
  const total = sumOf(items, ({ cost }) => cost)
  // An item's cost counts as spent in full once it is completed and not at all before: 300
  // completed and 200 pending give a total of 500, 300 spent and 200 remaining. "installed" adds
  // nothing here, even where it raises the percentage.
  const spent = sumOf(items, ({ cost, status }) => (status === 'completed' ? cost : 0))
  const price = (amount: number) => formatPrice(amount, `${symbol} `)
  // The costs are left out while the total is 0, so a checklist without prices shows progress
  // alone.
  return (
    <ProgressCard
      title="البنية التحتية"
      percent={meanPercent(statuses.map(score))}
      done={`${completed} من ${statuses.length} قسم مكتمل`}
    >
      {total > 0 ? (
        <Column gap={2}>
          <Text weight="semibold">{`${price(total)} إجمالي التكاليف`}</Text>
          <Row wrap gap={6}>
            <Text weight="bold" color={HUES.green}>
              {price(spent)}
            </Text>
            <Text size={13} color="mutedForeground">{`منجز · ${price(total - spent)} متبقي`}</Text>
          </Row>
        </Column>
      ) : null}
    </ProgressCard>
  )
}
