/*
 * Offers two ways to give a subscription its login: picking an existing user, or creating one and
 * linking it. Both end in the same link write, for which only the user's id is needed. Picking
 * asks for confirmation first, while creating takes two steps that can fail separately. The id of
 * a created user is therefore kept, so that a second try goes straight to linking.
 */
import { useState } from 'react'
import { z } from 'zod'
import { useAccountWrites } from '@/features/users'
import { MIN_PASSWORD_LENGTH, PASSWORD_TOO_SHORT } from '@/lib/password'
import { isAdminRole } from '@/lib/roles'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { reportOutcome } from '@/ui/sheets/confirm-write'
import { withWhatFailed, platformConfirm } from '@/ui/sheets/dialogs'
import { CardForm } from '@/ui/forms/card-form'
import { entriesOf } from '@/ui/forms/entries'
import { emailKeys, newPasswordKeys } from '@/ui/forms/keyboards'
import { emptyValues, isEmail, requiredText } from '@/ui/forms/value-kinds'
import { Icon } from '@/ui/icon'
import { Facts } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { type Person, PersonSearch } from '../person-search'
import { SUBSCRIBER_LOGIN_ROLE, useSubscriptionWrites } from '../subscriber-account'

/** Links a subscription without a login to an existing login or a new one. */
export function WaysToLink({ subscriptionId }: { subscriptionId: string }) {
  const { link } = useSubscriptionWrites(subscriptionId)
  // Runs when a person is chosen in the search. The link is written only after confirmation, and
  // the question names the person by email if there is no name.
  const askToLink = ({ id, full_name, email }: Person) =>
    platformConfirm(
      'ربط حساب',
      `هل تريد ربط حساب "${full_name || email}" بهذا الاشتراك؟`,
      () => reportOutcome(link.run(id), 'تم ربط الحساب بنجاح', 'فشل ربط الحساب'),
      'ربط',
    )
  return (
    <>
      <Badge variant="warning" icon="user-x" label="لا يوجد حساب مرتبط بهذا الاشتراك" />
      <TitledCard title="ربط مستخدم موجود" icon="search">
        <PersonSearch
          path="/users"
          subscriptionId={subscriptionId}
          placeholder="ابحث بالاسم أو البريد الإلكتروني..."
          detail="email"
          icon="link"
          // No administrators, because this tab can change the linked person's password.
          offered={(found) => found.filter(({ role }) => !isAdminRole(role)).slice(0, 20)}
          nobodyFound="لا نتائج"
          busy={link.running}
          onChoose={askToLink}
        />
      </TitledCard>
      <Text color="mutedForeground" style={{ textAlign: 'center' }}>
        أو
      </Text>
      <NewLogin subscriptionId={subscriptionId} />
    </>
  )
}

/**
 * The email is trimmed and lower-cased before it is checked, so capitals and outer spaces don't
 * matter. The password is only measured, not trimmed.
 */
const schema = z.object({
  email: z.string().trim().toLowerCase().refine(isEmail, 'البريد الإلكتروني غير صالح'),
  password: z.string().min(MIN_PASSWORD_LENGTH, PASSWORD_TOO_SHORT),
  full_name: requiredText('الاسم مطلوب'),
})

const empty = emptyValues(schema)

const { TextEntry } = entriesOf<typeof empty>()

/**
 * Used for both the button that opens the form and the form's title.
 */
const NEW_LOGIN = 'إنشاء حساب جديد وربطه'
/**
 * Serves twice: as the error when linking fails, and as the warning that stays in the form while a
 * created login waits to be linked.
 */
const NOT_LINKED = 'تم إنشاء الحساب، لكنه لم يُربط بالاشتراك بعد. أعد المحاولة لربطه.'

/**
 * Creates a login and links it in one form. The form is hidden, not removed, while closed, and
 * createdId lives outside it, so cancelling and reopening doesn't lose track of a login that
 * already exists.
 */
function NewLogin({ subscriptionId }: { subscriptionId: string }) {
  const { createUser } = useAccountWrites()
  const { link } = useSubscriptionWrites(subscriptionId)
  const [open, setOpen] = useState(false)
  // If linking fails, the next try must not create the login again.
  const [createdId, setCreatedId] = useState<string>()
  // Once the login exists, a retry sends nothing but its id, so edits to these fields would have
  // no effect. They are locked for that reason.
  const editable = !createdId

  // Returns its result to CardForm instead of reporting it here, so a returned error shows up in
  // the form's own handling.
  const createAndLink = async (login: z.output<typeof schema>) => {
    // A local copy is needed, because setCreatedId doesn't change createdId within this call and
    // the link below needs the new id at once.
    let id = createdId
    if (!id) {
      // The role is fixed here and not asked for in the form.
      const created = await createUser({
        ...login,
        role: SUBSCRIBER_LOGIN_ROLE,
        for_subscription_id: subscriptionId,
      })
      // Nothing is stored on this path, so the fields stay editable and the next try creates the
      // login again.
      if (created.error !== null) return created
      id = created.data.id
      // An answer without an id gives nothing to link, so it is treated as a failed creation.
      if (!id) return { error: 'فشل إنشاء المستخدم' }
      // Stored before linking starts, so the id is kept even if the link fails. On the next try
      // the whole creating step is then skipped.
      setCreatedId(id)
    }
    // Reached by first tries and retries alike. A failure here is described as "created but not
    // linked", so nobody takes it for a failed creation.
    return withWhatFailed(link.run(id), NOT_LINKED)
  }

  return (
    <>
      {open ? null : (
        <Button
          variant="outline"
          label={NEW_LOGIN}
          icon={<Icon name="user-plus" size={16} color="primary" />}
          onPress={() => setOpen(true)}
        />
      )}
      <CardForm
        schema={schema}
        empty={empty}
        hidden={!open}
        title={NEW_LOGIN}
        saveLabel="إنشاء وربط الحساب"
        savingLabel="جارٍ الإنشاء..."
        savedMessage="تم إنشاء الحساب وربطه بالاشتراك"
        save={createAndLink}
        onCancel={() => setOpen(false)}
      >
        <TextEntry
          name="full_name"
          label="الاسم الكامل"
          placeholder="الاسم الكامل..."
          required
          editable={editable}
        />
        <TextEntry
          name="email"
          label="البريد الإلكتروني"
          required
          {...emailKeys}
          editable={editable}
        />
        <TextEntry
          name="password"
          label="كلمة المرور"
          required
          {...newPasswordKeys}
          editable={editable}
        />
        <Facts
          facts={[{ icon: 'alert-triangle', color: 'warning', text: !editable && NOT_LINKED }]}
        />
      </CardForm>
    </>
  )
}
