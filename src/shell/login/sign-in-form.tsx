/*
 * Takes an email address and a password, checks them and signs in through the session. The form
 * library holds the values and calls the submit handler only when both fields pass their rules. A
 * refusal appears above the fields; a success changes nothing here, because the screen around the
 * form follows the session. A separate note counts the changes that still wait on the phone.
 */
import { useEffect, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { type FieldPath, useController, type UseControllerProps, useForm } from 'react-hook-form'
import { dlog } from '@/lib/log'
import { countWaitingOnPhone } from '@/lib/offline/store'
import { useAuth } from '@/lib/session'
import { afterFirstScreen } from '@/platform/idle'
import { Button } from '@/ui/button'
import { Colors, useColors } from '@/ui/colors'
import { FormField, type FormFieldProps } from '@/ui/fields/form-field'
import { Text } from '@/ui/text'
import { whySignedOut } from '../start-up/profile-guard'

type Credentials = { email: string; password: string }

const emailRules = {
  required: 'يرجى إدخال البريد الإلكتروني',
  pattern: { value: /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/, message: 'البريد الإلكتروني غير صحيح' },
}

/**
 * An empty field gets the `required` message, so the one about length is for 1 to 5 characters.
 */
const passwordRules = {
  required: 'يرجى إدخال كلمة المرور',
  minLength: { value: 6, message: 'كلمة المرور يجب أن تكون 6 أحرف على الأقل' },
}

export function SignInForm() {
  const colors = useColors()
  const { signIn } = useAuth()
  const { control, handleSubmit, formState, setFocus } = useForm<Credentials>({
    defaultValues: { email: '', password: '' },
  })
  // Starts with `whySignedOut`, so a message can stand here before the first attempt. The next
  // submit that passes the rules removes it.
  const [refusal, setRefusal] = useState(whySignedOut)
  const { isSubmitting } = formState

  // `signIn` returns a refusal as `error`, with null for success. The password goes on untrimmed,
  // because spaces may belong to it. `isSubmitting` stays true until this function ends.
  const submit = handleSubmit(async ({ email, password }) => {
    setRefusal('')
    dlog('LOGIN_SUBMIT')
    const { error } = await signIn(email.trim(), password)
    if (error === null) return dlog('LOGIN_SUCCESS')
    dlog('LOGIN_FAILED', { error })
    setRefusal(error)
  })
  // The disabled button covers only taps; the "go" key of the keyboard comes here too and must not
  // start a second sign-in.
  const press = () => {
    if (!isSubmitting) void submit()
  }

  // `submitBehavior="submit"` leaves the email field focused on "next", so the keyboard doesn't
  // close before `setFocus` moves on to the password.
  return (
    <View
      style={[
        styles.card,
        { backgroundColor: colors.card, borderColor: colors.border },
        Colors.shadow.md,
      ]}
    >
      <View>
        <Text weight="bold" size={20} accessibilityRole="header">
          تسجيل الدخول
        </Text>
        <Text color="mutedForeground">أدخل بياناتك للوصول إلى حسابك</Text>
      </View>

      {refusal ? (
        <View
          accessibilityRole="alert"
          accessibilityLiveRegion="assertive"
          style={[
            styles.refusal,
            { backgroundColor: colors.dangerLight, borderColor: colors.border },
          ]}
        >
          <Text color="danger">{refusal}</Text>
        </View>
      ) : null}

      <WaitingNote />
      <CredentialField
        control={control}
        name="email"
        rules={emailRules}
        label="البريد الإلكتروني"
        required
        placeholder="name@example.com"
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="email"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => setFocus('password')}
      />
      <CredentialField
        control={control}
        name="password"
        rules={passwordRules}
        label="كلمة المرور"
        required
        placeholder="••••••••"
        secureTextEntry
        autoComplete="current-password"
        returnKeyType="go"
        onSubmitEditing={press}
      />
      <Button
        label={isSubmitting ? 'جاري الدخول...' : 'تسجيل الدخول'}
        fullWidth
        disabled={isSubmitting}
        onPress={press}
      />
    </View>
  )
}

/** Without this, people with a new account would think that their earlier entries were sent. */
function WaitingNote() {
  // Stays 0, and the note hidden, until the count has been read. It is read once per mount, after
  // the first screen.
  const [waiting, setWaiting] = useState(0)
  useEffect(() => afterFirstScreen(() => void countWaitingOnPhone().then(setWaiting)), [])
  if (waiting === 0) return null
  return (
    <Text size={13} color="mutedForeground">
      {`على هذا الهاتف ${waiting} تغيير لم يُرسل بعد. يُرسل عند الدخول بالحساب الذي أُدخل به، وإن حُذف ذلك الحساب فأدخله من جديد.`}
    </Text>
  )
}

/**
 * `Name` ties the rules to the one field they are for.
 */
type CredentialFieldProps<Name extends FieldPath<Credentials>> = FormFieldProps &
  Pick<UseControllerProps<Credentials, Name>, 'control' | 'name' | 'rules'>

function CredentialField<Name extends FieldPath<Credentials>>({
  control,
  name,
  rules,
  ...input
}: CredentialFieldProps<Name>) {
  // `ref` must reach the input: `setFocus('password')` finds the field through it, and so does the
  // form when it focuses the first field with an error.
  const {
    field: { ref, value, onChange, onBlur },
    fieldState,
  } = useController({ control, name, rules })
  return (
    <FormField
      {...input}
      ref={ref}
      value={value}
      onChangeText={onChange}
      onBlur={onBlur}
      error={fieldState.error?.message}
    />
  )
}

const styles = StyleSheet.create({
  card: { borderWidth: 1, borderRadius: 16, padding: 20, gap: 16 },
  refusal: { borderWidth: 1, borderRadius: Colors.radius, padding: 12 },
})
