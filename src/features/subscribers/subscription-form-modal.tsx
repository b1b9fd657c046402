/*
 * Creates a subscription from one form, with no subscriber, with a customer found by search, or
 * with a new customer who may also get a login. The choice in `SubscriberCard` decides which
 * fields are drawn, and `schema` checks just those that belong to it. Saving can take two writes:
 * the customer first, whose id goes back into the form, then the subscription that refers to it.
 * `customer_id` therefore serves as the chosen customer, as the sign that a new one already
 * exists, and as the value that is sent.
 */
import { useController, useFormContext, useWatch } from 'react-hook-form'
import { z } from 'zod'
import { checkNewLogin } from '@/features/users'
import { MIN_PASSWORD_TEXT } from '@/lib/password'
import { Card } from '@/ui/card'
import { Colors } from '@/ui/colors'
import { FilterChip } from '@/ui/lists/filter-chip'
import { entriesOf } from '@/ui/forms/entries'
import { emailKeys, newPasswordKeys, phoneKeys } from '@/ui/forms/keyboards'
import { RecordForm } from '@/ui/forms/record-form'
import { type FormOptions } from '@/ui/forms/use-record-form'
import { emptyValues, leftOutWhenEmpty } from '@/ui/forms/value-kinds'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { customersOfType, useCreatePerson } from './new-person'
import { PersonLine, PersonSearch } from './person-search'
import { SUBSCRIBER_LOGIN_ROLE, useCreateSubscription } from './subscriber-account'

/**
 * One flat set of fields serves all the choices, so a field that belongs to one choice must pass
 * here when it is empty. What a choice requires is added in `schema`.
 */
const fields = z.object({
  subscriber: z.string(),
  /** The chosen customer, or the new one once it is created. */
  customer_id: leftOutWhenEmpty,
  full_name: z.string().trim(),
  phone: leftOutWhenEmpty,
  login: z.string(),
  email: z.string().trim().toLowerCase(),
  password: z.string(),
  notes: z.string(),
})

/**
 * `refuse` ties each message to a field, so that it is shown there and not for the form as a
 * whole.
 */
const schema = fields.superRefine(({ subscriber, email, password, ...values }, context) => {
  const refuse = (field: keyof Typed, message: string) =>
    context.addIssue({ code: 'custom', path: [field], message })

  if (subscriber === 'existing_customer' && !values.customer_id)
    refuse('customer_id', 'الرجاء اختيار عميل من القائمة')
  if (subscriber === 'new_subscriber' && !values.full_name) refuse('full_name', 'الاسم مطلوب')
  // Without a login, the email and password are hidden and may stay empty, so they must not be
  // checked.
  if (values.login !== 'create_account') return
  checkNewLogin({ email, password }, refuse, {
    noEmail: 'البريد الإلكتروني مطلوب',
    shortPassword: `يجب أن تكون ${MIN_PASSWORD_TEXT}`,
  })
})

/**
 * The values as they are typed, before trimming and lower-casing. `save` gets the output type
 * instead.
 */
type Typed = z.input<typeof fields>

const empty = emptyValues(fields, { subscriber: 'none', login: 'no_account' })

const { TextEntry } = entriesOf<Typed>()

const subscribers = customersOfType('subscriber', 'فشل إنشاء المشترك')

type SubscriptionFormProps = { visible: boolean; onClose: () => void; onSaved: () => void }

export function SubscriptionFormModal(sheet: SubscriptionFormProps) {
  const createCustomer = useCreatePerson(subscribers)
  const createSubscription = useCreateSubscription()

  type Save = FormOptions<Typed, z.output<typeof fields>, unknown>['save']
  const save: Save = async ({ full_name, phone, email, password, ...values }, _, form) => {
    // Starts with the customer chosen in the search, or with the one that an earlier try created.
    // It is empty for a subscription without a subscriber.
    let { customer_id } = values
    // On a second try after the subscription failed, the id is already set, so this step is
    // skipped and only the subscription is sent again.
    if (values.subscriber === 'new_subscriber' && !customer_id) {
      const created = await createCustomer({ full_name, phone })
      // A failed creation is returned as the result of saving, and no subscription is attempted
      // without its customer.
      if (created.error !== null) return created
      customer_id = created.data
      // If the subscription is refused, saving again must not create a second customer.
      form.setValue('customer_id', customer_id)
    }
    // The order matters: `flow` starts as `no_account`, and the spread after it replaces that when
    // a login is wanted. Otherwise `false` is spread, which adds nothing.
    return createSubscription({
      customer_id,
      notes: values.notes || undefined,
      flow: 'no_account',
      ...(values.login === 'create_account' && {
        flow: 'create_new_account',
        new_user_email: email,
        new_user_password: password,
        new_user_full_name: full_name,
        new_user_role: SUBSCRIBER_LOGIN_ROLE,
      }),
    })
  }

  return (
    <RecordForm
      {...sheet}
      schema={schema}
      empty={empty}
      save={save}
      title="اشتراك جديد"
      saveLabel="إنشاء الاشتراك"
      invalidTitle={null}
    >
      <SubscriberCard />
      <Card>
        <TextEntry name="notes" label="ملاحظات" placeholder="ملاحظات اختيارية..." multiline />
      </Card>
    </RecordForm>
  )
}

const SUBSCRIBER_CHOICES = [
  { value: 'none', label: 'بدون مشترك', icon: 'slash' },
  { value: 'existing_customer', label: 'مشترك موجود', icon: 'search' },
  { value: 'new_subscriber', label: 'مشترك جديد', icon: 'user-plus' },
] as const

const LOGIN_CHOICES = [
  { value: 'no_account', label: 'بدون حساب', icon: 'slash' },
  { value: 'create_account', label: 'إنشاء حساب', icon: 'log-in' },
] as const

/**
 * `chosen` and `onChoose` use plain strings because the same chips serve both lists of options.
 */
type ChoiceProps = {
  options: typeof SUBSCRIBER_CHOICES | typeof LOGIN_CHOICES
  chosen: string
  onChoose: (value: string) => void
}

const Choice = ({ options, chosen, onChoose }: ChoiceProps) => (
  <Row wrap gap={0} style={{ columnGap: 6 }}>
    {options.map(({ value, ...chip }) => (
      <FilterChip
        key={value}
        {...chip}
        accent="primary"
        selected={value === chosen}
        onPress={() => onChoose(value)}
      />
    ))}
  </Row>
)

function SubscriberCard() {
  const { reset, getValues } = useFormContext<Typed>()
  const chosen: string = useWatch({ name: 'subscriber' })
  // Everything but the notes is emptied on a change of choice. `save` sends `customer_id` whatever
  // the choice is, so a customer picked earlier would otherwise be attached to a subscription
  // meant to have none. A login begun for a new subscriber would likewise be created although its
  // fields are hidden.
  const choose = (subscriber: string) => reset({ ...empty, subscriber, notes: getValues('notes') })
  return (
    <TitledCard title="المشترك">
      <Choice options={SUBSCRIBER_CHOICES} chosen={chosen} onChoose={choose} />
      {chosen === 'existing_customer' ? <ExistingCustomer /> : null}
      {chosen === 'new_subscriber' ? <NewSubscriber /> : null}
    </TitledCard>
  )
}

/**
 * Shows either the search or the chosen customer, depending on whether `customer_id` is filled.
 * The cross empties only the id, which brings the search back; the old name and phone stay in the
 * form unseen until the next choice overwrites them.
 */
function ExistingCustomer() {
  const { setValue } = useFormContext<Typed>()
  const { field, fieldState } = useController({ name: 'customer_id' })
  // `ref` goes to the search bar, so the form can move the focus there when no customer was
  // chosen.
  const { ref, value, onChange } = field
  // For an existing customer these two are kept just to draw the card, because the form otherwise
  // holds no more than the id.
  const [name, phone] = useWatch({ name: ['full_name', 'phone'] })
  if (value) {
    return (
      <Card padding={10} elevation="none" style={{ backgroundColor: Colors.light.primaryLight }}>
        <Row>
          <Column grow>
            <PersonLine icon="user-check" name={name} detail={phone} />
          </Column>
          <IconButton icon="x-circle" label="إلغاء الاختيار" onPress={() => onChange('')} />
        </Row>
      </Card>
    )
  }
  return (
    <>
      <PersonSearch
        ref={ref}
        path="/customers"
        placeholder="ابحث باسم المشترك أو رقم الجوال..."
        detail="phone"
        icon="user"
        offered={(found) => found.slice(0, 6)}
        nobodyFound="لم يُعثر على نتائج"
        onChoose={(customer) => {
          // The name and phone are set before the id, because the id is what switches to the card
          // that shows them.
          setValue('full_name', customer.full_name ?? '')
          setValue('phone', customer.phone ?? '')
          onChange(customer.id)
        }}
      />
      {fieldState.error ? (
        <Text size={12} color="destructive" role="alert">
          {fieldState.error.message}
        </Text>
      ) : null}
    </>
  )
}

function NewSubscriber() {
  // The login choice is an ordinary form field, so `schema` and `save` see it, and a reset by
  // `SubscriberCard` turns it off.
  const { field: login } = useController({ name: 'login' })
  // Under this choice the id is filled only by `save`, once the customer exists. The name and
  // phone are then locked, because another try doesn't send them to the customer again. The login
  // fields stay open, so a refused email can be corrected.
  const editable = !useWatch({ name: 'customer_id' })
  return (
    <>
      <TextEntry
        name="full_name"
        label="الاسم"
        placeholder="الاسم الكامل..."
        required
        editable={editable}
      />
      <TextEntry name="phone" label="رقم الجوال" {...phoneKeys} editable={editable} />
      {editable ? null : (
        <Facts facts={[{ icon: 'check', text: 'أُضيف المشترك إلى العملاء، وبقي إنشاء الاشتراك' }]} />
      )}
      <TitledCard
        title="إنشاء حساب دخول للتطبيق"
        action={
          <Text size={12} color="mutedForeground">
            (اختياري)
          </Text>
        }
      >
        <Choice options={LOGIN_CHOICES} chosen={login.value} onChoose={login.onChange} />
        {login.value === 'create_account' ? (
          <>
            <TextEntry name="email" label="البريد الإلكتروني" required {...emailKeys} />
            <TextEntry name="password" label="كلمة المرور" required {...newPasswordKeys} />
          </>
        ) : null}
      </TitledCard>
    </>
  )
}
