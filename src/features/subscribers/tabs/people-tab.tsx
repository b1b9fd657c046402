/*
 * Lists the people of one subscriber and adds new ones, for employees and investors alike. What
 * differs between the two is held in a People object, which supplies the path, the wording, the
 * field with the person's code and whether a job title is asked for. PeopleTab reads the rows from
 * the subscriber's path, while useCreatePerson gets the same object together with the rows read so
 * far. The form sits in the list's header, so it can be used while the list is still empty.
 */
import { useState } from 'react'
import { z } from 'zod'
import { leftToRight } from '@/lib/text/left-to-right'
import { readRows, useRecord } from '@/lib/records'
import { Card } from '@/ui/card'
import { CardForm } from '@/ui/forms/card-form'
import { entriesOf } from '@/ui/forms/entries'
import { phoneKeys } from '@/ui/forms/keyboards'
import { emptyValues, leftOutWhenEmpty, requiredText } from '@/ui/forms/value-kinds'
import { Column } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { RecordList } from '@/ui/lists/record-list'
import { Text } from '@/ui/text'
import { type CodedPerson, customersOfType, type PersonKind, useCreatePerson } from '../new-person'
import { subscriberPath } from '../subscriber-account'
import { TabHeading } from './tab-heading'

/**
 * Adds what the tab needs for reading and wording to what PersonKind says about creating a person.
 */
type People = PersonKind & {
  /** The end of the path that lists them. */
  listPath: string
  title: string
  /**
   * Title of the empty list.
   */
  nobody: string
  formTitle: string
  /**
   * Shows the job title field in the form. When it is missing, as for investors, the field isn't
   * rendered.
   */
  hasJobTitle?: boolean
}

/**
 * Here path and listPath are different things: listPath is appended to the subscriber's own path
 * for reading, while path belongs to the PersonKind part that useCreatePerson receives.
 */
export const EMPLOYEES: People = {
  path: '/employees',
  codeField: 'employee_code',
  fixedFields: { status: 'active' },
  failure: 'تعذّر إضافة الموظف',
  listPath: 'employees',
  title: 'الموظفون',
  nobody: 'لا يوجد موظفون بعد',
  formTitle: 'موظف جديد',
  hasJobTitle: true,
}

/**
 * The fields for creating come from customersOfType, because investors are kept as customers of a
 * type. The rest is set here.
 */
export const INVESTORS: People = {
  ...customersOfType('investor', 'تعذّر إضافة المستثمر'),
  listPath: 'investors',
  title: 'العملاء / المستثمرون',
  nobody: 'لا يوجد عملاء / مستثمرون بعد',
  formTitle: 'مستثمر جديد',
}

/**
 * One type covers both kinds of row, so the job title and the phone may be absent or null, and the
 * card looks up the code by codeField.
 */
type ListedPerson = { id: string; full_name: string } & CodedPerson &
  Partial<Record<'role_title' | 'phone', string | null>>

/**
 * Only the name is required. The job title stays in the schema for investors too, where its field
 * isn't shown and so keeps its empty value.
 */
const schema = z.object({
  full_name: requiredText('الاسم مطلوب'),
  phone: leftOutWhenEmpty,
  role_title: leftOutWhenEmpty,
})

const empty = emptyValues(schema)

const { TextEntry } = entriesOf<typeof empty>()

/** A subscriber's employees, or its investors. */
export function PeopleTab({ of, subscriptionId }: { of: People; subscriptionId: string }) {
  // For employees this ends in /employees. It is also the record key, so the two kinds, and
  // different subscribers, are stored apart.
  const path = `${subscriberPath(subscriptionId)}/${of.listPath}`
  const { data: people, ...reading } = useRecord({
    key: [path],
    read: async () => (await readRows<ListedPerson>(path)).rows,
  })
  // Gets the listed people as well, which are undefined until the first read has ended.
  const create = useCreatePerson(of, subscriptionId, people)
  const [adding, setAdding] = useState(false)
  // Counts the saves and serves as the form's key. Going from 0 to 1 mounts a new form with empty
  // fields, while closing the form from the heading leaves the key, and so the form, as it is.
  const [added, setAdded] = useState(0)

  const header = (
    <Column gap={12} style={{ marginBottom: 12 }}>
      <TabHeading
        title={of.title}
        count={people?.length}
        adding={adding}
        onToggle={() => setAdding(!adding)}
      />
      <CardForm
        key={added}
        schema={schema}
        empty={empty}
        hidden={!adding}
        title={of.formTitle}
        savingLabel="جارٍ الحفظ..."
        invalidTitle="خطأ"
        save={(person) => create(person)}
        onSaved={() => {
          // Closing and changing the key happen only after a successful save.
          setAdding(false)
          setAdded(added + 1)
        }}
      >
        <TextEntry name="full_name" label="الاسم الكامل" required />
        <TextEntry name="phone" label="رقم الجوال" {...phoneKeys} />
        {of.hasJobTitle ? <TextEntry name="role_title" label="المسمى الوظيفي" /> : null}
      </CardForm>
    </Column>
  )

  return (
    <RecordList
      list={{ ...reading, rows: people ?? [] }}
      header={header}
      empty={{ icon: 'users', title: of.nobody }}
      card={(person) => (
        <Card padding={12} style={{ gap: 4 }}>
          <Text weight="semibold" size={15}>
            {person.full_name}
          </Text>
          <Facts
            facts={[
              { icon: 'briefcase', text: person.role_title },
              { icon: 'phone', text: person.phone && leftToRight(person.phone) },
              { icon: 'hash', text: person[of.codeField] },
            ]}
          />
        </Card>
      )}
    />
  )
}
