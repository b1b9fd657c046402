/*
 * Lists the services with search and filters, and opens them for planning or execution. Search
 * text and chosen chips become `filters`, which `useServices` turns into rows; these feed the
 * counters, the cards and the open modal alike. The form and the modal are each controlled by one
 * piece of state here, and closing them resets it to null. Two separate permissions decide what
 * appears: managing gives adding, editing and deleting, executing gives the modal's step button.
 */
import { useState } from 'react'
import {
  SERVICE_TYPE_LABELS,
  StatusCounters,
  useAssignees,
  WORK_STATUS_LABELS,
} from '@/features/work'
import { useFarmChoices } from '@/lib/choices'
import { type Option, optionsOf } from '@/lib/labels'
import { useFilter } from '@/lib/records'
import { PLANNER_ROLES } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useDebounced } from '@/lib/async/use-debounced'
import { useMayManage } from '@/lib/use-may-manage'
import { useArrivingParam } from '@/shell/navigation/use-arriving-param'
import { ChoiceChips } from '@/ui/lists/choice-chips'
import { platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { EditAndDelete } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { PageSections } from '@/ui/sections/page-sections'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { type AgriculturalService, serviceKind, useServices } from './service'
import { ServiceCard } from './service-card'
import { ServiceDetailModal } from './service-detail-modal'
import { ServiceForm } from './service-form'

/**
 * Typed to include null because `includes` is called with a role that may be null.
 */
const SERVICE_EXECUTOR_ROLES: readonly (string | null)[] = [
  'engineer',
  'field_supervisor',
  'employee',
]

/**
 * Keeps whole options, not just values. A missing key and null both mean that no choice is made.
 */
type Chosen = Partial<Record<'status' | 'type' | 'farm', Option | null>>

/** The agricultural services, for those who plan them and those who carry them out. */
export function ServicesScreen() {
  const { role } = useAuth()
  const canManage = useMayManage(PLANNER_ROLES)
  const canExecute = useMayManage(SERVICE_EXECUTOR_ROLES)
  // Asks for the person's own role, unlike `canExecute`, which comes from `useMayManage`. This one
  // shapes the view (no farm chips, another empty text); the other one grants the step button.
  const isExecutor = SERVICE_EXECUTOR_ROLES.includes(role)

  const [search, setSearch] = useFilter('', serviceKind)
  const [chosen, setChosen] = useFilter<Chosen>({}, serviceKind)
  // Null means closed, `{}` a new service and `{ service }` an edit, so an empty object must not
  // be treated as closed.
  const [form, setForm] = useState<{ service?: AgriculturalService } | null>(null)
  // Holds the id and not the row, so the modal is given the row from the current list and shows
  // changes to it.
  const [openedId, setOpenedId] = useState<string | null>(null)
  // Clears search and filters before opening, since the row is looked up in the filtered list and
  // a leftover filter could exclude the service that was asked for.
  useArrivingParam('openId', (id) => {
    setSearch('')
    setChosen({})
    setOpenedId(id)
  })

  // Chips take effect at once, while the search waits for the debounce. Trimming comes first, so a
  // search of blanks counts as empty.
  const filters = {
    service_type: chosen.type?.value,
    status: chosen.status?.value,
    farm_id: chosen.farm?.value,
    search: useDebounced(search.trim()),
  }
  const list = useServices(filters)
  const farms = useFarmChoices()
  const { nameOf } = useAssignees()
  const opened = useOpenRow(list.rows, openedId)

  // Builds the props for one chip row. Choosing replaces that key and keeps the others: with a
  // status set, picking a farm narrows by both, and picking null for the farm leaves the status.
  const choice = (name: keyof Chosen) => ({
    chosen: chosen[name] ?? null,
    onChoose: (option: Option | null) => setChosen({ ...chosen, [name]: option }),
  })
  // Deleting means archiving, and it runs only from the confirmation's callback.
  const remove = ({ id, title }: AgriculturalService) =>
    platformConfirm('حذف الخدمة', `هل تريد حذف "${title}"؟`, () => reportFailure(list.archive(id)))
  // The order matters: an active filter explains an empty list best, so an executor who searched
  // reads that nothing matches, not that nothing is assigned. Undefined and empty filters don't
  // count.
  const whyEmpty = () => {
    if (Object.values(filters).some(Boolean)) return 'لا توجد خدمات تطابق بحثك'
    if (isExecutor) return 'لا توجد خدمات مسندة إليك حالياً'
    return canManage ? 'اضغط + لإضافة خدمة زراعية جديدة' : 'لا توجد خدمات زراعية حالياً'
  }

  // The counters get null while loading or after an error, so that an empty list isn't counted as
  // zero services. They count the filtered rows, not the whole table.
  return (
    <Screen>
      <ScreenTitle title="الخدمات الزراعية" />
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث في الخدمات..."
        onAdd={canManage ? () => setForm({}) : undefined}
      />
      <ChoiceChips
        all="الكل"
        accent="foreground"
        options={optionsOf(WORK_STATUS_LABELS)}
        {...choice('status')}
      />
      <ChoiceChips all="كل الأنواع" options={optionsOf(SERVICE_TYPE_LABELS)} {...choice('type')} />
      {isExecutor ? null : (
        <ChoiceChips all="كل المزارع" icon="home" accent="accent" {...farms} {...choice('farm')} />
      )}
      <RecordList
        filterKey={JSON.stringify(filters)}
        list={list}
        header={
          <>
            <PageSections page="services" />
            <StatusCounters works={list.loading || list.error ? null : list.rows} />
          </>
        }
        empty={{ icon: 'tool', title: 'لا توجد خدمات', description: whyEmpty() }}
        card={(service) => (
          <ServiceCard
            service={service}
            assigneeName={nameOf(service)}
            onPress={() => setOpenedId(service.id)}
            actions={
              canManage ? (
                <EditAndDelete
                  name={service.title}
                  onEdit={() => setForm({ service: service })}
                  onDelete={() => remove(service)}
                />
              ) : null
            }
          />
        )}
      />
      <ServiceForm visible={form !== null} service={form?.service} onClose={() => setForm(null)} />
      <ServiceDetailModal
        service={opened}
        assigneeName={opened && nameOf(opened)}
        canExecute={canExecute}
        onClose={() => setOpenedId(null)}
      />
    </Screen>
  )
}
