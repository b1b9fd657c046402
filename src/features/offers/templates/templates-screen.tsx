/*
 * Lists the saved templates and lets office roles use or delete them. Using one writes its data to
 * the key-value store and then opens the offers screen, which picks it up through
 * usePendingTemplate when it comes into view. No data travels in the route itself. The search
 * filters the rows in memory by name and description.
 */
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { isOnServer, useFilter, useRecordWrites, type Waiting } from '@/lib/records'
import { OFFICE_ROLES } from '@/lib/roles'
import { matchesSearch } from '@/lib/text/search'
import { useMayManage } from '@/lib/use-may-manage'
import { useRouteOpener } from '@/shell/navigation/use-route-opener'
import { Button } from '@/ui/button'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column, Row, Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { CardTitle, Facts, RecordCard } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { Text } from '@/ui/text'
import { useSingleRun } from '@/ui/use-single-run'
import { storePendingTemplate } from './pending-template'
import { type OfferTemplate, templateKind, useTemplates } from './template'

/**
 * Shown when a search is active; an empty search falls to the hint on how to save a first
 * template.
 */
const NO_MATCH = { title: 'لا توجد نتائج', description: 'جرّب كلمة بحث مختلفة' }
const NO_TEMPLATES = {
  title: 'لا توجد قوالب',
  description: 'احفظ عرضًا أو فاتورة كقالب لإعادة استخدامه لاحقًا',
}

export function TemplatesScreen() {
  // The opener can be missing, which is why `canManage` requires it: without a way to the offers
  // screen, a template couldn't be used. That hides the delete button too, since both sit behind
  // the same flag.
  const openOffers = useRouteOpener()('/(app)/offers')
  const canManage = useMayManage(OFFICE_ROLES) && !!openOffers
  const [search, setSearch] = useFilter('', templateKind)
  // countUse is taken out, so that the rest can be spread into RecordList as its list.
  const { countUse, ...list } = useTemplates()
  const { archive } = useRecordWrites(templateKind)
  const rows = list.rows.filter(({ name, description }) => matchesSearch(search, name, description))

  // useSingleRun is shared by all cards, and the run lasts until the data is stored and the route
  // has been asked for.
  const { run: use } = useSingleRun(async ({ id, template_data }: OfferTemplate) => {
    // The count is unimportant: nobody waits for it or is told if it fails.
    void countUse(id)
    // This must finish before the offers screen opens, because that screen reads the store once on
    // coming into view and would find nothing. If storing fails, the await throws and the
    // navigation is skipped.
    await storePendingTemplate(template_data)
    openOffers?.()
  })
  // The name is part of the question, so that the user can tell which template is meant.
  const askToDelete = ({ id, name }: OfferTemplate) =>
    platformConfirm('حذف القالب', `هل تريد حذف قالب "${name}"؟`, () =>
      reportFailure(archive(id), templateKind.fallbacks.archive),
    )

  return (
    <Screen>
      <ScreenTitle title="قوالب العروض والفواتير" />
      <ListToolbar search={search} onSearch={setSearch} placeholder="ابحث في القوالب..." />
      <RecordList
        filterKey={search}
        list={{ ...list, rows }}
        empty={{ icon: 'copy', ...(search ? NO_MATCH : NO_TEMPLATES) }}
        card={(template) => (
          <TemplateCard
            template={template}
            canManage={canManage}
            onUse={() => void use(template)}
            onDelete={() => askToDelete(template)}
          />
        )}
      />
    </Screen>
  )
}

type TemplateCardProps = {
  template: Waiting<OfferTemplate>
  canManage: boolean
  onUse: () => void
  onDelete: () => void
}

/**
 * The buttons need a template that is on the server as well as the right to manage, because both
 * actions address it by its id. One that still waits is shown without them. A missing use count
 * reads as 0, and the last use is left out if there was none.
 */
function TemplateCard({ template, canManage, onUse, onDelete }: TemplateCardProps) {
  const { name, description, use_count, last_used_at, waiting } = template
  return (
    <RecordCard label={name} waiting={waiting}>
      <Row gap={12}>
        <Icon name="copy" size={22} color="primary" />
        <Column grow gap={2}>
          <CardTitle title={name} />
          {description ? (
            <Text size={13} color="mutedForeground" numberOfLines={2}>
              {withNumbersInOrder(description)}
            </Text>
          ) : null}
          <Facts
            size={12}
            facts={[
              { text: `استُخدم ${use_count ?? 0} مرة` },
              { text: last_used_at && `آخر استخدام: ${formatDate(last_used_at)}` },
            ]}
          />
        </Column>
      </Row>
      {canManage && isOnServer(template) ? (
        <Row gap={16}>
          <Column grow>
            <Button
              label="استخدام"
              icon={<Icon name="play" size={15} color="primaryForeground" />}
              onPress={onUse}
            />
          </Column>
          <IconButton icon="trash-2" color="danger" label={`حذف ${name}`} onPress={onDelete} />
        </Row>
      ) : null}
    </RecordCard>
  )
}
