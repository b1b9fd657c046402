/*
 * Lets a form field hold the id of a login account. While `value` is empty, a button opens a sheet
 * with a searchable list of accounts; pressing a card passes that account's id to `onChange`. Once
 * there is a value, the linked account is shown instead, and its button passes an empty string to
 * `onChange`. The caller owns the link itself, and only the open sheet and the search text are
 * kept here.
 */
import { useState } from 'react'
import { labelOf } from '@/lib/labels'
import { type Role, ROLE_LABELS } from '@/lib/roles'
import { matchesSearch } from '@/lib/text/search'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { FieldFrame } from '@/ui/fields/field-frame'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { RecordList } from '@/ui/lists/record-list'
import { type FocusRef, useFocusable } from '@/ui/sheets/reveal'
import { Text } from '@/ui/text'
import { type Account, useLoginAccounts } from './login-accounts'
import { UserCard } from './user-card'

type UserLinkPickerProps = {
  /** The linked account's id, empty without one. */
  value: string
  onChange: (id: string) => void
  label: string
  error?: string
  /** The roles to offer; all when left out. */
  roles?: readonly Role[]
  ref?: FocusRef
}

/** Links a record to one of the active login accounts. */
export function UserLinkPicker({ value, onChange, label, error, roles, ref }: UserLinkPickerProps) {
  const control = useFocusable(ref)
  // Until accounts are loaded, `accounts` is an empty array, so filtering and finding work at
  // once. The rest of the answer goes to `RecordList` together with the filtered rows.
  const { data: accounts = [], ...reading } = useLoginAccounts()
  const [open, setOpen] = useState(false)
  const [search, setSearch] = useState('')
  // Without `roles` the optional call gives undefined, which `?? true` turns into a pass for every
  // role; an empty array would offer nobody. The linked account is looked up in `accounts` and not
  // in `offered`, so a link to an inactive account still shows its name.
  const offered = accounts.filter(
    ({ full_name, email, role, is_active }) =>
      is_active &&
      (roles?.includes(role) ?? true) &&
      matchesSearch(search, full_name, email, ROLE_LABELS[role]),
  )
  // Choosing also empties the search, so the next opening starts with the full offer. Closing the
  // sheet without a choice keeps the search text.
  const choose = (id: string) => {
    onChange(id)
    setSearch('')
    setOpen(false)
  }
  return (
    <FieldFrame label={label} error={error}>
      {value ? (
        <LinkedAccount
          account={accounts.find(({ id }) => id === value)}
          onClear={() => onChange('')}
        />
      ) : (
        <Button
          ref={control}
          variant="outline"
          label="اختر حساب مستخدم (مطلوب)"
          icon={<Icon name="user-plus" size={18} color="primary" />}
          style={{ borderStyle: 'dashed' }}
          onPress={() => setOpen(true)}
        />
      )}
      <PageSheet
        visible={open}
        onClose={() => setOpen(false)}
        title={label}
        tone="primary"
        scrolls={false}
      >
        <ListToolbar search={search} onSearch={setSearch} placeholder="ابحث بالاسم أو البريد..." />
        <RecordList
          list={{ ...reading, rows: offered }}
          empty={{ icon: 'search', title: 'لا توجد نتائج' }}
          card={(account) => <UserCard user={account} onPress={() => choose(account.id)} />}
        />
      </PageSheet>
    </FieldFrame>
  )
}

/** Shows that there is a link, even if its account could not be read. */
function LinkedAccount({ account, onClear }: { account?: Account; onClear: () => void }) {
  // `account` is undefined while accounts load or when none has the linked id. A general text then
  // stands in for the name, as it does for an empty name, and the link can still be removed.
  return (
    <Card padding={12} elevation="none" style={{ backgroundColor: Colors.light.successLight }}>
      <Row gap={10}>
        <Icon name="check-circle" color="success" />
        <Column grow gap={0}>
          <Text weight="semibold">{account?.full_name || 'مرتبط بحساب المستخدم'}</Text>
          {account ? (
            <Text size={12} color="mutedForeground">
              {`${labelOf(ROLE_LABELS, account.role)} · ${account.email}`}
              {account.is_active ? '' : ' · غير نشط'}
            </Text>
          ) : null}
        </Column>
        <IconButton icon="x-circle" color="danger" label="إزالة الربط" onPress={onClear} />
      </Row>
    </Card>
  )
}
