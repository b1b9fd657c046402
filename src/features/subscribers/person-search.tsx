/*
 * Offers a search field whose text, once it has settled, is sent to the server, and lists the
 * people found as cards to tap. The typed text passes through `wantedText` and a delay into the
 * key of the read, and the caller's `offered` then picks from the answer. The chosen person goes
 * back through `onChoose`; linking or storing that person is the caller's work, which it reports
 * through `busy`. `PersonLine` draws one person and can also be used outside the search.
 */
import { type ComponentProps, useState } from 'react'
import { ROLE_BADGES } from '@/features/users'
import { leftToRight } from '@/lib/text/left-to-right'
import { wantedText } from '@/lib/text/search'
import { readListPage, useRecord } from '@/lib/records'
import { useDebounced } from '@/lib/async/use-debounced'
import { Card } from '@/ui/card'
import { FailureLine } from '@/ui/states/failure-line'
import { Icon, type IconName } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { CardTitle } from '@/ui/record-card'
import { SearchBar } from '@/ui/fields/search-bar'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'

export type Person = {
  id: string
  full_name: string | null
  phone?: string | null
  email?: string | null
  role?: string
}

type PersonSearchProps = {
  path: '/customers' | '/users'
  /** Also finds the people of that subscriber company. */
  subscriptionId?: string
  placeholder: string
  /** Shown under the name, because several people may have the same. */
  detail: 'phone' | 'email'
  icon: IconName
  /** Chooses which of the people found to offer. */
  offered: (found: Person[]) => Person[]
  nobodyFound: string
  onChoose: (person: Person) => void
  /** True while the chosen person is being linked. */
  busy?: boolean
  ref?: ComponentProps<typeof SearchBar>['ref']
}

/**
 * Below this length the read is switched off: one letter asks nothing of the server, two letters
 * do.
 */
const MIN_SEARCH_LENGTH = 2

/** Searches people on the server. */
export function PersonSearch({
  path,
  placeholder,
  detail,
  icon,
  ref,
  ...props
}: PersonSearchProps) {
  const { subscriptionId } = props
  const [typed, setTyped] = useState('')
  const search = useDebounced(wantedText(typed))
  // What the request depends on is in the key, so an answer for another text, path or company is
  // not shown for this one.
  const { data, loading, error, refresh } = useRecord({
    key: ['person-search', path, search, subscriptionId],
    read: async () => {
      // Without a company this is undefined, and spreading it below adds no parameter to the
      // query.
      const company = subscriptionId && { for_subscription_id: subscriptionId }
      // Just the first page is read, so somebody further down is found by typing more of the name.
      return (await readListPage<Person>(path, 0, { search, ...company })).rows
    },
    enabled: search.length >= MIN_SEARCH_LENGTH,
  })
  // Undefined until there is an answer, which keeps the "nobody found" text away while loading. An
  // empty list shows that text, also when `offered` has dropped everybody the server found.
  const found = data && props.offered(data)
  return (
    <Column>
      <SearchBar ref={ref} value={typed} onChangeText={setTyped} placeholder={placeholder} />
      {loading || props.busy ? <LoadingSpinner size="small" fullScreen={false} /> : null}
      <FailureLine text={error} onRetry={refresh} />
      {found?.length === 0 ? <Text color="mutedForeground">{props.nobodyFound}</Text> : null}
      {found?.map((person) => (
        <Card
          key={person.id}
          padding={10}
          elevation="none"
          disabled={props.busy}
          onPress={() => props.onChoose(person)}
        >
          <PersonLine
            icon={icon}
            name={person.full_name}
            detail={person[detail]}
            role={person.role}
          />
        </Card>
      ))}
    </Column>
  )
}

type PersonLineProps = {
  icon: IconName
  name: string | null
  detail: string | null | undefined
  /** Given for a login account. */
  role?: string
}

export const PersonLine = ({ icon, name, detail, role }: PersonLineProps) => (
  <Row gap={10}>
    <Icon name={icon} size={18} color="primary" />
    <Column grow>
      <CardTitle title={name || '—'} note={detail && leftToRight(detail)} />
    </Column>
    {role ? <StatusBadge of={ROLE_BADGES} status={role} /> : null}
  </Row>
)
