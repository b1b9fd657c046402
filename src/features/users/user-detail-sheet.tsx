/*
 * Opens one account in a sheet with tabs for its details, modules, linked records and security.
 * UserDetailSheet decides which account is shown, and OpenedUser holds the form and the chosen tab
 * for that one opening. The details and modules tabs edit the form and send only the changed
 * fields through updateUser, while the security tab writes on its own. The linked tab depends on
 * the saved role, and the right to edit is worked out once and passed down to the pages.
 */
import { type ReactNode, useState } from 'react'
import { z } from 'zod'
import { isCustomerRole, mayManageAccount } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useMayManage } from '@/lib/use-may-manage'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { FormField } from '@/ui/fields/form-field'
import { entriesOf } from '@/ui/forms/entries'
import { phoneKeys } from '@/ui/forms/keyboards'
import { FormFields, FormScope, useRecordForm } from '@/ui/forms/use-record-form'
import { emptyValues, optionalText } from '@/ui/forms/value-kinds'
import { Row } from '@/ui/layout'
import { RecordSheet } from '@/ui/sheets/record-sheet'
import { StatusBadge } from '@/ui/status-badge'
import type { Tab } from '@/ui/bars/tab-host'
import { TabPage } from '@/ui/bars/tab-page'
import { useLastOpened } from '@/ui/sheets/use-opening-key'
import { type AppUser, ROLE_BADGES, useAccountWrites } from './app-user'
import { EmployeeTasksSection, InvestorFarmsSection } from './linked-sections'
import { ModuleControl } from './module-control'
import { RolePicker } from './role-picker'
import { SecurityTab } from './security-tab'

/**
 * Lists what the form can change. The e-mail address is left out on purpose of editing, and
 * InfoFields shows it read-only from the account. `custom_modules` must accept null, because that
 * is what a reset in ModuleControl stores.
 */
const schema = z.object({
  full_name: z.string().trim(),
  phone: optionalText,
  notes: optionalText,
  role: z.string(),
  is_active: z.boolean(),
  custom_modules: z.array(z.string()).nullable(),
})

const empty = emptyValues(schema, { is_active: true, custom_modules: null })

const { TextEntry, SwitchEntry } = entriesOf<typeof empty>()

/**
 * The order matters: the three managing roles are sorted out first and get no linked tab, so
 * `admin` gives an empty list. Customer roles then get farms, and whatever remains gets tasks. The
 * ids must match keys of `pages` in OpenedUser.
 */
function linkedTabs(role: string): Tab[] {
  if (['admin', 'super_admin', 'farm_manager'].includes(role)) return []
  return isCustomerRole(role)
    ? [{ id: 'farms', label: 'المزارع', icon: 'map-pin' }]
    : [{ id: 'tasks', label: 'المهام', icon: 'check-circle' }]
}

type UserDetailSheetProps = { user: AppUser | undefined; onClose: () => void }

/** A login account, open while `user` is given. Its first two tabs are one form, saved together. */
export function UserDetailSheet({ user, onClose }: UserDetailSheetProps) {
  // `shown` can outlast `user`, so the sheet still has an account to draw while `visible` turns
  // false. A new `opening` key mounts OpenedUser afresh, so the tab and any unsaved input of an
  // earlier opening don't carry over.
  const { shown, opening } = useLastOpened(user)
  return shown && <OpenedUser key={opening} user={shown} visible={!!user} onClose={onClose} />
}

type OpenedUserProps = { user: AppUser; visible: boolean; onClose: () => void }

function OpenedUser({ user, visible, onClose }: OpenedUserProps) {
  const { role: ownRole } = useAuth()
  // The hook stands before `&&` so that it runs on every render, as React requires. The check uses
  // the account's saved role, so picking another role in the form doesn't change the right to edit
  // until it is saved.
  const canEdit = useMayManage() && mayManageAccount(ownRole, user.role)
  const { updateUser } = useAccountWrites()
  const [tab, setTab] = useState('info')
  const form = useRecordForm({
    schema,
    empty,
    record: user,
    shared: user,
    // The first argument is ignored, because updateUser takes just the changes.
    save: (_, changes) => updateUser(user.id, changes),
    onClose,
  })
  // A plain function, not a component: a component defined inside OpenedUser would be a new type
  // on each render, and React would mount its fields again and lose the focus. Both pages get the
  // same button, which submits the one form.
  const withSaveButton = (fields: ReactNode) => (
    <>
      <TabPage>
        <FormFields saving={form.saving}>{fields}</FormFields>
      </TabPage>
      {canEdit ? (
        <Button
          label={form.saving ? 'جاري الحفظ...' : 'حفظ التغييرات'}
          disabled={form.saving}
          style={{ margin: 16 }}
          onPress={form.submit}
        />
      ) : null}
    </>
  )
  // Creating these elements mounts nothing yet. The farms or tasks are first requested when the
  // sheet renders the page that its child function returns for that tab.
  const pages: Record<string, ReactNode> = {
    info: withSaveButton(<InfoFields user={user} editable={canEdit} />),
    modules: withSaveButton(<ModuleControl editable={canEdit} />),
    farms: <InvestorFarmsSection userId={user.id} />,
    tasks: <EmployeeTasksSection userId={user.id} />,
    security: <SecurityTab user={user} canEdit={canEdit} onDeleted={onClose} />,
  }
  // The scope wraps the whole sheet because the fields and ModuleControl find the form through it.
  // Closing is ignored while a save is running, so the form is not dismissed before its outcome is
  // known.
  return (
    <FormScope form={form}>
      <RecordSheet
        visible={visible}
        onClose={() => form.saving || onClose()}
        title={user.full_name || user.email}
        summary={
          <Row style={{ paddingHorizontal: 16, paddingTop: 10 }}>
            <StatusBadge of={ROLE_BADGES} status={user.role} size="md" />
            <Badge
              label={user.is_active ? 'نشط' : 'غير نشط'}
              variant={user.is_active ? 'success' : 'default'}
            />
          </Row>
        }
        tabs={[
          { id: 'info', label: 'المعلومات', icon: 'user' },
          { id: 'modules', label: 'الوحدات', icon: 'layers' },
          ...linkedTabs(user.role),
          { id: 'security', label: 'الأمان', icon: 'lock' },
        ]}
        selectedTab={tab}
        onSelectTab={setTab}
      >
        {(id) => pages[id]}
      </RecordSheet>
    </FormScope>
  )
}

/**
 * The rule about one's own account locks only the role, and the other fields follow `editable`.
 * RolePicker gets the role from the account, not from the form, so the saved role stays on offer
 * after another one is picked.
 */
function InfoFields({ user, editable }: { user: AppUser; editable: boolean }) {
  // Nobody changes their own role, because a company's only manager could not undo it.
  const isOwn = useAuth().profile?.id === user.id
  return (
    <>
      <TextEntry name="full_name" label="الاسم الكامل" required editable={editable} />
      <FormField label="البريد الإلكتروني" value={user.email} editable={false} />
      <TextEntry
        name="phone"
        label="رقم الهاتف"
        {...phoneKeys}
        placeholder="05xxxxxxxx"
        editable={editable}
      />
      <TextEntry
        name="notes"
        label="ملاحظات"
        placeholder="ملاحظات خاصة بهذا المستخدم..."
        multiline
        editable={editable}
      />
      <RolePicker saved={user.role} disabled={!editable || isOwn} />
      <SwitchEntry
        name="is_active"
        label="حالة الحساب"
        states={{ on: 'الحساب نشط', off: 'الحساب غير نشط' }}
        disabled={!editable}
      />
    </>
  )
}
