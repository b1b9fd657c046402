/*
 * Shows a sheet in which the modules of one role at a time are switched on, ordered and saved, or
 * previewed with the pages they lead to. `useUserNavConfigAdmin` supplies the configuration,
 * `mergeRoleModules` turns it into the list for the chosen role, and edits go back through
 * `setRole` until `save` is called. Both tabs draw on the same merged list, so the preview has the
 * modules that the arranging tab currently shows as switched on.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { labelOf } from '@/lib/labels'
import { isAdminLike, mayManageAccount, MODULE_LABELS, ROLE_LABELS } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useMayManage } from '@/lib/use-may-manage'
import { mergeRoleModules, useUserNavConfigAdmin } from '@/shell/navigation/user-nav-config-editor'
import { ArrangeList } from '@/ui/lists/arrange-list'
import { Button } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { platformAlert, reportFailure } from '@/ui/sheets/dialogs'
import { ErrorState } from '@/ui/states/error-state'
import { FilterChips } from '@/ui/lists/filter-chip'
import { Heading } from '@/ui/heading'
import { Column, Row } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { TabBar } from '@/ui/bars/tab-host'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { ContentView, moduleIcon } from './content-view'

/** The roles whose screens are arranged here, each with its colour. */
const NAV_CONFIG_ROLES = {
  admin: HUES.azure,
  farm_manager: HUES.forest,
  field_supervisor: HUES.amber,
  employee: HUES.grey,
  client: HUES.teal,
}

/**
 * Derived from the table, so a role added there also joins this type and `roleChips`.
 */
type ArrangedRole = keyof typeof NAV_CONFIG_ROLES

/**
 * `Object.keys` returns plain strings, hence the cast. The chips follow the order of the table,
 * with `admin` first.
 */
export const roleChips = (Object.keys(NAV_CONFIG_ROLES) as ArrangedRole[]).map((value) => ({
  value,
  label: ROLE_LABELS[value],
  color: NAV_CONFIG_ROLES[value],
}))

const MODES = [
  { id: 'content', label: 'محتوى الصفحات' },
  { id: 'screens', label: 'الشاشات والترتيب' },
]

type UserNavConfigScreenProps = {
  visible: boolean
  onClose: () => void
  /** Opens the editor of a farm's tabs; left out by screens that don't have it. */
  onShowFarmConfig?: () => void
}

/** Here administrators decide which screens each role has, and see the content on them. */
export function UserNavConfigScreen({
  visible,
  onClose,
  onShowFarmConfig,
}: UserNavConfigScreenProps) {
  const { config, loading, reload, setRole, resetRole, saving, save } =
    useUserNavConfigAdmin(visible)
  // Controls the save button, the reset button and the list together; without it the sheet can
  // only be looked at.
  const canSave = useMayManage()
  const { role: ownRole } = useAuth()
  // A manager can't arrange the screens of administrators, nor change their accounts. Other roles can
  // only look, and see all.
  const chips = roleChips.filter(
    ({ value }) => !isAdminLike(ownRole) || mayManageAccount(ownRole, value),
  )
  // Stays undefined until a chip is pressed, so the starting role keeps following `chips` if the
  // user's own role changes.
  const [chosen, chooseRole] = useState<ArrangedRole>()
  // The `!` relies on the filter leaving at least one chip. A user whose role is not admin-like
  // keeps all five and starts at `admin`.
  const role = chosen ?? chips[0]!.value
  const [mode, setMode] = useState('screens')

  const submit = async () => {
    // The success message depends on the result of `reportFailure`, which also gets the words for
    // a failed save.
    if (await reportFailure(save(), 'فشل الحفظ — حاول مرة أخرى'))
      platformAlert('تم الحفظ', 'تم حفظ إعدادات الشاشات بنجاح')
  }

  // The sheet is asked to close before the route changes, so that it does not stay over the
  // sections screen.
  const openSections = (page: string) => {
    onClose()
    router.push({ pathname: '/(app)/sections', params: { page } })
  }
  // Without an editor for farm tabs, the button leads to the sections of the `farms` page instead.
  // That path returns early because `openSections` already calls `onClose`.
  const openFarmConfig = () => {
    if (!onShowFarmConfig) return openSections('farms')
    onClose()
    onShowFarmConfig()
  }

  const color = NAV_CONFIG_ROLES[role]
  // This runs before `body` checks for a missing `config`, so `mergeRoleModules` has to cope with
  // one that has not loaded.
  const entries = mergeRoleModules(config, role)
  const shown = entries.filter((entry) => entry.visible).map(({ id }) => id)

  // Built on every render, although `body` places it only in 'screens' mode after loading. Nothing
  // in it may assume that `config` is there.
  const screens = (
    <>
      <Heading title={`${ROLE_LABELS[role]} — إعداد الشاشات المتاحة وترتيبها`} color={color} />
      <Row>
        <Column grow>
          <Text size={13} color="mutedForeground">
            {`${shown.length} شاشة مفعّلة — الترتيب من الأعلى يحدد ترتيب القائمة السفلية`}
          </Text>
        </Column>
        {canSave ? (
          <Button
            size="sm"
            variant="outline"
            label="تعيين"
            disabled={saving}
            onPress={() => resetRole(role)}
          />
        ) : null}
      </Row>
      <ArrangeList
        // A change during a save would look saved, but would not be.
        disabled={!canSave || saving}
        items={entries.map(({ id, visible = false }) => ({
          id,
          visible,
          label: labelOf(MODULE_LABELS, id),
        }))}
        onChange={(items) =>
          setRole(
            role,
            items.map(({ id, visible }) => ({ id, visible })),
          )
        }
        row={({ id }) => ({ icon: moduleIcon(id), note: id })}
      />
      <Text size={13} color="mutedForeground">
        ملاحظة: تطبّق على كل مستخدمي هذا الدور، إلا الذين لديهم إعدادات خاصة.
      </Text>
    </>
  )

  // Loading is checked first, so a configuration that is still on its way shows the spinner and
  // not the error.
  const body = () => {
    if (loading) return <LoadingSpinner />
    if (!config) return <ErrorState description="فشل تحميل إعدادات الشاشات" onRetry={reload} />
    // The key joins role and mode, so going from 'admin screens' to 'client screens' mounts a new
    // `TabPage` and no state inside it carries over.
    return (
      <>
        <FilterChips options={chips} value={role} onChange={chooseRole} />
        <TabPage key={`${role} ${mode}`}>
          {mode === 'screens' ? (
            screens
          ) : (
            <ContentView
              role={role}
              color={color}
              modules={shown}
              onNavigate={openSections}
              onFarmConfig={openFarmConfig}
            />
          )}
        </TabPage>
      </>
    )
  }

  // Closing is blocked while a save runs. The save button appears only on the arranging tab with a
  // loaded configuration, so a missing one can't be submitted from here.
  return (
    <PageSheet
      visible={visible}
      onClose={onClose}
      canClose={!saving}
      scrolls={false}
      tone={color}
      title="إعداد شاشات المستخدمين"
      subtitle="تحكم في الشاشات والمحتوى لكل دور"
      action={
        canSave && config && !loading && mode === 'screens' ? (
          <Button size="sm" variant="secondary" label="حفظ" loading={saving} onPress={submit} />
        ) : null
      }
    >
      <TabBar fill tabs={MODES} selected={mode} onSelect={setMode} />
      {body()}
    </PageSheet>
  )
}
