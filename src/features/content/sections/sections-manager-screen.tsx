/*
 * Lets an admin-like user manage content sections, either for the app's pages or for a single farm
 * named in the route. The outer component checks the role and turns the route parameters into a
 * farm; Manager then holds the chosen view, the section form and the open editor. The view is one
 * string that selects the farm picker, the media or a section list, and it is also handed to the
 * form as its initial page. Chips change the view, and segments narrow a farm tab to one kind of
 * farm.
 */
import { router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { farmTypeOf } from '@/features/farm-records'
import { FarmPageConfigScreen } from '@/features/farms'
import { UserNavConfigScreen } from '@/features/role-screens'
import { isAdminLike } from '@/lib/roles'
import { type ContentSection, splitKey } from '@/lib/sections'
import { useAuth } from '@/lib/session'
import { useMayManage } from '@/lib/use-may-manage'
import { useArrivingParam } from '@/shell/navigation/use-arriving-param'
import { ActionButton } from '@/ui/action-button'
import { IconButton } from '@/ui/icon-button'
import { Row, Screen } from '@/ui/layout'
import { NotAllowed } from '@/ui/states/not-allowed'
import { SectionAudienceNote } from '@/ui/sections/section-audience-note'
import { Segments } from '@/ui/segments'
import { TitleBar } from '@/ui/bars/title-bar'
import { MediaTab } from '../media/media-tab'
import { FarmPicker } from './farm-picker'
import { EditorLink, PageBanner } from './sections-manager-parts'
import { FARM_TABS, FLOW_TYPES, FLOWS, isPage, type FarmWithSections } from './pages'
import { placedKey } from './placement-entries'
import { SectionFormModal } from './section-form-modal'
import { SectionList } from './section-list'
import { ViewChips } from './view-chips'

/**
 * Each parameter is text and may be absent, since a route can be opened without it.
 */
type Params = Partial<
  Record<'page' | 'farm_id' | 'farm_name' | 'farm_flow_type' | 'subscription_id', string>
>

export function SectionsManagerScreen() {
  // The farm's id is taken out by itself because it decides whether there is a farm at all; the
  // other farm parameters have no effect without it.
  const { page, farm_id: id, ...params } = useLocalSearchParams<Params>()
  // Both hooks of this component have run before this return, so their order doesn't depend on the
  // role. Manager's hooks belong to another component and start only for an allowed user.
  if (!isAdminLike(useAuth().role)) return <NotAllowed />
  const { farm_name: name, farm_flow_type, subscription_id } = params
  const farm = id ? { id, name, flow: farmTypeOf(farm_flow_type), subscription_id } : undefined
  // The router may show another farm on the same screen. The `key` starts it fresh.
  return <Manager key={id} farm={farm} firstPage={page} />
}

function Manager({ farm, firstPage = '' }: { farm?: FarmWithSections; firstPage?: string }) {
  // A page name from a route isn't taken unchecked. With an unknown name a farm opens on
  // farm_overview, and the general screen opens on dashboard.
  const pageToOpen = (page: string) => (isPage(page) ? page : farm ? 'farm_overview' : 'dashboard')
  /** A page key, the farm picker or the media. */
  const [view, setView] = useState<string>(pageToOpen(firstPage))
  // A page that arrives by parameter goes through the same check as the first one, so it can't
  // leave the view on an unknown key.
  useArrivingParam('page', (page) => setView(pageToOpen(page)))

  // Null means closed, an object without a section opens the form for a new one, and an object
  // with a section opens it for editing. Testing the section alone couldn't tell a new one from a
  // closed form.
  const [form, setForm] = useState<{ section?: ContentSection } | null>(null)
  // One state serves both editors, so at most one is visible. Asking for the farm configuration
  // from the role screens replaces the value and so closes the first as the second opens.
  const [editor, setEditor] = useState<'farm-page' | 'role-screens' | null>(null)
  const canManage = useMayManage()
  // The page can be missing from a view, which is why the chips below fall back to the view
  // itself. When a segment adds a flow to the key, the chips still get the bare page, so the tab's
  // chip stays selected.
  const { page } = splitKey(view)
  // Undefined when the user may not manage or the view has no page. The button in the title bar is
  // then left out, and the list gets no add action for its empty state either.
  const add = canManage && page ? () => setForm({}) : undefined
  // Shared by the button above the list and the link on the dashboard view, so both open the same
  // editor.
  const editRoleScreens = () => setEditor('role-screens')

  return (
    <Screen>
      <TitleBar title={farm ? 'أقسام المزرعة' : 'إدارة الأقسام'} subtitle={farm?.name}>
        {add && (
          <IconButton
            icon="plus-circle"
            label="إضافة قسم"
            size={26}
            color="primaryForeground"
            onPress={add}
          />
        )}
      </TitleBar>
      <ViewChips view={page ?? view} onChoose={setView} farmTabsOnly={!!farm} />
      {view === 'farm_picker' ? (
        <FarmPicker />
      ) : view === 'media_library' ? (
        <MediaTab />
      ) : (
        <SectionList
          pageKey={view}
          farm={farm}
          onAdd={add}
          onEdit={(section) => setForm({ section })}
        >
          {farm ? null : (
            <Row wrap>
              <ActionButton
                icon="sliders"
                label="إعدادات التصميم"
                onPress={() => router.push('/(app)/sections/theme')}
              />
              <ActionButton icon="users" label="شاشات المستخدمين" onPress={editRoleScreens} />
            </Row>
          )}
          {!farm && page && FARM_TABS.includes(page) ? (
            <Segments options={reachesOf(page)} value={view} onChange={setView} />
          ) : null}
          <PageBanner pageKey={view} farm={farm} />
          <SectionAudienceNote pageKey={placedKey(view, 'farm', farm)} />
          {view === 'farms' ? (
            <EditorLink
              icon="layout"
              title="إعداد تبويبات صفحة المزرعة"
              text="تحكم بالتبويبات الظاهرة للموظفين والعملاء / المستثمرين، ترتيبها وأسماءها"
              onPress={() => setEditor('farm-page')}
            />
          ) : null}
          {view === 'dashboard' ? (
            <EditorLink
              icon="users"
              title="إعداد شاشات المستخدمين"
              text="تحكم في الشاشات الظاهرة لكل دور وترتيبها في قائمة التنقل"
              onPress={editRoleScreens}
            />
          ) : null}
        </SectionList>
      )}
      <SectionFormModal
        visible={!!form}
        onClose={() => setForm(null)}
        section={form?.section}
        initialPage={view}
        farm={farm}
      />
      <FarmPageConfigScreen visible={editor === 'farm-page'} onClose={() => setEditor(null)} />
      <UserNavConfigScreen
        visible={editor === 'role-screens'}
        onClose={() => setEditor(null)}
        onShowFarmConfig={() => setEditor('farm-page')}
      />
    </Screen>
  )
}

/** Which sections of a farm's tab are listed: those for all farms, or for the farms of one kind. */
const reachesOf = (tab: string) => [
  { value: tab, label: 'جميع المزارع' },
  ...FLOW_TYPES.map((flow) => ({
    value: `${tab}_${flow}`,
    label: FLOWS[flow].farms,
    color: FLOWS[flow].sectionColor,
  })),
]
