/*
 * Lists the users, narrowed in memory by role and search text, and opens the sheets for adding a
 * user, setting up screens and viewing one user. The chips and counters are computed from all
 * loaded users, so their numbers stay the same while the list is narrowed. Whoever may not manage
 * gets no add button and no hint to use it.
 */
import { useState } from 'react'
import { UserNavConfigScreen } from '@/features/role-screens'
import { matchesSearch } from '@/lib/text/search'
import { useMayManage } from '@/lib/use-may-manage'
import { HUES } from '@/ui/colors'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { FilterChips } from '@/ui/lists/filter-chip'
import { IconButton } from '@/ui/icon-button'
import { Column, Screen } from '@/ui/layout'
import { ListToolbar } from '@/ui/lists/list-toolbar'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { useOpenRow } from '@/ui/sheets/use-opening-key'
import { AddUserModal } from './add-user-modal'
import { type AppUser, ROLE_BADGES, useUsers } from './app-user'
import { UserCard } from './user-card'
import { UserDetailSheet } from './user-detail-sheet'

export function UsersScreen() {
  // `users` is undefined until the first answer. The chips and counters wait for it, while
  // `RecordList` is there from the start and gets the rest of the answer in `reading`.
  const { data: users, ...reading } = useUsers()
  const canManage = useMayManage()
  const [search, setSearch] = useState('')
  const [role, setRole] = useState('all')
  const [addedAt, setAddedAt] = useState(0)
  // One state for both sheets, so that they can't be open at the same time.
  const [sheet, setSheet] = useState<'add' | 'screens' | null>(null)
  // Keeps the id and not the user, so the detail sheet gets its user from the current `users` and
  // not from a copy made at the tap.
  const [openedId, setOpenedId] = useState<string | null>(null)

  const rows = (users ?? []).filter(
    (user) =>
      (role === 'all' || user.role === role) &&
      matchesSearch(search, user.full_name, user.email, user.phone),
  )
  // Runs after a user was saved. Search and role are reset first, because either could hide the
  // new user, and the new time in `addedAt` tells the list that something was added.
  const showNew = () => {
    setSearch('')
    setRole('all')
    setAddedAt(Date.now())
  }

  return (
    <Screen>
      <ScreenTitle title="إدارة المستخدمين">
        <IconButton
          icon="sliders"
          color={HUES.violet}
          label="إعداد شاشات المستخدمين"
          onPress={() => setSheet('screens')}
        />
      </ScreenTitle>
      <ListToolbar
        search={search}
        onSearch={setSearch}
        placeholder="بحث بالاسم أو البريد أو الهاتف..."
        onAdd={canManage ? () => setSheet('add') : undefined}
      />
      {users ? <FilterChips options={roleChips(users)} value={role} onChange={setRole} /> : null}
      <RecordList
        list={{ ...reading, rows, addedAt }}
        header={users && <Counters users={users} />}
        empty={
          search
            ? { icon: 'users', title: 'لا نتائج', description: 'جرب بحثاً مختلفاً' }
            : {
                icon: 'users',
                title: 'لا يوجد مستخدمون',
                description: canManage ? 'اضغط على "إضافة" لإنشاء أول مستخدم' : undefined,
              }
        }
        card={(user) => <UserCard user={user} onPress={() => setOpenedId(user.id)} />}
      />
      <AddUserModal visible={sheet === 'add'} onClose={() => setSheet(null)} onSaved={showNew} />
      <UserNavConfigScreen visible={sheet === 'screens'} onClose={() => setSheet(null)} />
      <UserDetailSheet user={useOpenRow(users, openedId)} onClose={() => setOpenedId(null)} />
    </Screen>
  )
}

/**
 * Each role in `ROLE_BADGES` gets a chip, even without users, but the number is left out when it
 * is zero. With 5 users of whom 2 have a role, the first chip ends in "(5)" and that role's chip
 * in "(2)".
 */
const roleChips = (users: AppUser[]) => [
  { value: 'all', label: `الكل (${users.length})` },
  ...Object.entries(ROLE_BADGES).map(([value, { label, color }]) => {
    const { length } = users.filter(({ role }) => role === value)
    return { value, color, label: length ? `${label} (${length})` : label }
  }),
]

/**
 * Inactive users are whatever is not active, so the first two figures add up to the third: of 10
 * users with 7 active, 3 are inactive.
 */
function Counters({ users }: { users: AppUser[] }) {
  const active = users.filter(({ is_active }) => is_active).length
  return (
    <Column style={{ marginBottom: 12 }}>
      <FigureTiles
        figures={[
          { label: 'نشط', value: active, color: 'success' },
          { label: 'غير نشط', value: users.length - active, color: 'danger' },
          { label: 'إجمالي المستخدمين', value: users.length },
        ]}
      />
    </Column>
  )
}
