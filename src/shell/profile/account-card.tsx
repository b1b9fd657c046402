import { Pressable, StyleSheet, View } from 'react-native'
import { API_BASE } from '@/lib/api'
import { useWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { openPageInApp } from '@/platform/links'
import { Card } from '@/ui/card'
import { Colors, type ColorName } from '@/ui/colors'
import { platformAlert, platformConfirm } from '@/ui/dialogs'
import { Icon, type IconName } from '@/ui/icon'
import { Text } from '@/ui/text'
import { deleteOwnAccount, endsSubscription } from './own-account'

const question = 'هل تريد المتابعة؟'
const warnings = {
  account: `تنبيه: سيتم حذف حسابك نهائياً ولن تتمكن من تسجيل الدخول مرة أخرى. ${question}`,
  login: `تنبيه: سيتم إيقاف حسابك فوراً، ولن تتمكن من تسجيل الدخول بعد ذلك. تبقى البيانات محفوظة لدى الإدارة ويمكن استعادتها. ${question}`,
  subscription: `تنبيه: سيتم إيقاف حسابك فوراً مع حساب الشركة المشتركة، ولن تتمكن من تسجيل الدخول بعد ذلك. تبقى البيانات محفوظة لدى الإدارة ويمكن استعادتها. ${question}`,
}

export function AccountCard({ readOnly }: { readOnly: boolean }) {
  const { role, profile, signOut } = useAuth()
  // The operator's own farm managers have no subscription to end.
  const stopsLoginAlone = endsSubscription(role) && profile?.subscription_id === null
  const deletion = useWrite(deleteOwnAccount, {
    fallback: 'تعذّر تنفيذ الحذف. حاول مجدداً أو تواصل مع الإدارة.',
  })

  const deleteAccount = async () => {
    const { error } = await deletion.run(role)
    if (error) {
      platformAlert('خطأ', error)
      return
    }
    if (endsSubscription(role)) {
      platformAlert(
        'تم استلام طلب الحذف',
        `تم إيقاف حسابك${stopsLoginAlone ? '' : ' وإلغاء الاشتراك'}. سيتم تسجيل خروجك الآن. للاستعادة تواصل مع إدارة ترفيو.`,
      )
    } else {
      platformAlert('تم حذف الحساب', 'تم حذف حسابك بنجاح. سيتم تسجيل خروجك الآن.')
    }
    await signOut({ source: 'user_action', reason: 'account_deletion_request' })
  }

  const askBeforeDeleting = () =>
    platformConfirm(
      'حذف الحساب',
      warnings[stopsLoginAlone ? 'login' : endsSubscription(role) ? 'subscription' : 'account'],
      () => void deleteAccount(),
      'تأكيد الحذف',
      true,
    )

  return (
    <Card padding={0} style={styles.card}>
      <Row
        icon="shield"
        label="سياسة الخصوصية"
        onPress={() => void openPageInApp(`${API_BASE}/privacy`).catch(() => {})}
      />
      {!readOnly && (
        <>
          <View style={styles.line} />
          <Row
            icon="trash-2"
            label="حذف الحساب"
            color="destructive"
            disabled={deletion.running}
            onPress={askBeforeDeleting}
          />
        </>
      )}
    </Card>
  )
}

type RowProps = {
  icon: IconName
  label: string
  color?: ColorName
  disabled?: boolean
  onPress: () => void
}

function Row({ icon, label, color = 'foreground', disabled, onPress }: RowProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.row, (pressed || disabled) && styles.pressed]}
    >
      <Icon name={icon} color={color} />
      <Text size={15} color={color} style={styles.label}>
        {label}
      </Text>
      <Icon name="chevron-left" size={18} color="mutedForeground" />
    </Pressable>
  )
}

const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  line: { height: 1, backgroundColor: Colors.light.border },
  label: { flex: 1 },
  pressed: { opacity: 0.6 },
})
