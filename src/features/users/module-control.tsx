/*
 * Lets a manager switch on modules beyond those of an account's role. It holds no state of its
 * own: it reads `role` and `custom_modules` from the surrounding form and writes only the latter,
 * so nothing reaches the server until that form is saved. The active list is worked out anew on
 * each render and drives the count, the switches and the next value to store.
 */
import { useController, useWatch } from 'react-hook-form'
import { Pressable, StyleSheet } from 'react-native'
import { defaultModules, MODULE_LABELS, type ModuleId } from '@/lib/roles'
import { MODULE_ICONS } from '@/shell/navigation/role-navigation'
import { withRoleDefaults } from '@/shell/navigation/user-modules'
import { Button } from '@/ui/button'
import { platformConfirm } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { Switch } from '@/ui/fields/switch'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { CustomBadge } from './user-card'

/**
 * The keys are the card titles, and cards and rows appear in the order written here. A module
 * missing from these groups gets no switch, though it still counts among the active ones if the
 * account has it.
 */
const MODULE_GROUPS: Record<string, ModuleId[]> = {
  'وحدات الإدارة': [
    'dashboard',
    'farms',
    'branches',
    'employees',
    'customers',
    'contracts',
    'sales',
    'services',
    'tasks',
    'assets',
    'offers',
    'reports',
    'admin_kpi',
    'users',
  ],
  'وحدات الموظفين': ['employee_dashboard', 'my_tasks'],
  'وحدات العملاء / المستثمرين': ['investor_farms', 'investor_requests'],
  مشتركة: ['notifications', 'ai_assistant'],
}

/** The modules of the account in the form: its role's, and those that `custom_modules` adds. */
export function ModuleControl({ editable }: { editable: boolean }) {
  // Watched rather than read once, so picking another role in the form changes the defaults and
  // the fixed switches at once, before saving.
  const role: string = useWatch({ name: 'role' })
  const { value, onChange } = useController({ name: 'custom_modules' }).field
  const custom: string[] | null = value
  const defaults = defaultModules(role)
  // A null `custom_modules` is treated as an empty list of additions here, but `custom` itself
  // stays null, which hides the badge and the reset button.
  const active = withRoleDefaults(custom ?? [], role)

  // Stores the whole active list, the role's modules included, not just the additions. With
  // `dashboard` and `farms` active, switching `tasks` on stores all three. Switching it off again
  // stores the first two as a list, not null, so the account still counts as customised until it
  // is reset.
  const toggle = (id: string) =>
    onChange(active.includes(id) ? active.filter((other) => other !== id) : [...active, id])
  // Null, unlike an empty list, marks the account as having just its role's modules.
  const reset = () =>
    platformConfirm(
      'إعادة الضبط',
      'سيتم إعادة الوحدات إلى الإعدادات الافتراضية للدور. هل تريد المتابعة؟',
      () => onChange(null),
    )

  return (
    <>
      <Column gap={2}>
        <Text weight="semibold">تحكم في الوحدات والتبويبات التي يراها هذا المستخدم</Text>
        <Text size={13} color="mutedForeground">
          الوحدات المفعّلة ستظهر في القائمة السفلية أو قائمة المزيد للمستخدم
        </Text>
      </Column>
      <Row style={{ minHeight: 36 }}>
        <Text weight="bold">{`${active.length} وحدة نشطة`}</Text>
        <Column grow>{custom ? <CustomBadge /> : null}</Column>
        {editable && custom ? (
          <Button
            size="sm"
            variant="ghost"
            label="إعادة الضبط"
            icon={<Icon name="refresh-cw" size={14} color="primary" />}
            onPress={reset}
          />
        ) : null}
      </Row>
      {Object.entries(MODULE_GROUPS).map(([title, modules]) => (
        <TitledCard key={title} title={title}>
          {modules.map((id) => {
            const [isOn, isOfRole] = [active.includes(id), defaults.includes(id)]
            // The role's own modules can't be switched off, because the active list is filled up
            // with them whatever `custom_modules` holds. Both the words and the switch obey this,
            // since either one calls `toggle`.
            const isFixed = isOfRole || !editable
            return (
              <Row key={id} gap={10}>
                {/* Hidden from screen readers, which have the switch. */}
                <Pressable
                  accessible={false}
                  tabIndex={-1}
                  disabled={isFixed}
                  onPress={() => toggle(id)}
                  style={styles.words}
                >
                  <Icon name={MODULE_ICONS[id]} color={isOn ? 'primary' : 'mutedForeground'} />
                  <Column grow gap={0}>
                    <Text weight={isOn ? 'semibold' : 'regular'}>{MODULE_LABELS[id]}</Text>
                    <Text size={11} color={isOfRole ? 'mutedForeground' : 'warning'}>
                      {isOfRole ? 'مفعّلة بحكم الدور' : 'خارج الدور'}
                    </Text>
                  </Column>
                </Pressable>
                <Switch
                  label={MODULE_LABELS[id]}
                  value={isOn}
                  disabled={isFixed}
                  onChange={() => toggle(id)}
                />
              </Row>
            )
          })}
        </TitledCard>
      ))}
    </>
  )
}

const styles = StyleSheet.create({
  words: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
})
