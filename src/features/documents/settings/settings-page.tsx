/*
 * Supplies what both settings screens share: the role check, loading, one form over all settings
 * fields, and saving. `SettingsPage` mounts `SettingsForm` once the settings are known, and the
 * screen's children become its entries. The form is filled only when it mounts, so it is refreshed
 * by being replaced: a new round changes its key.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { useFormState } from 'react-hook-form'
import { StyleSheet } from 'react-native'
import { z } from 'zod'
import { apiPut } from '@/lib/api'
import type { OnlyChanges } from '@/lib/own-changes'
import { useWrite, type Waiting } from '@/lib/records'
import { useAccount } from '@/lib/records/use-account'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { useMayManage } from '@/lib/use-may-manage'
import { Button } from '@/ui/button'
import { entriesOf } from '@/ui/forms/entries'
import { FormFields, FormScope, useRecordForm } from '@/ui/forms/use-record-form'
import { optionalText } from '@/ui/forms/value-kinds'
import { KeyboardAwareScrollView } from '@/ui/keyboard'
import { Screen } from '@/ui/layout'
import { Loaded } from '@/ui/states/loaded'
import { NotAllowed } from '@/ui/states/not-allowed'
import { WaitingBadge } from '@/ui/record-card'
import { TitleBar } from '@/ui/bars/title-bar'
import {
  type CompanySettings,
  DEFAULT_DOCUMENT_COLOR,
  DEFAULT_LAYOUT_FIELDS,
  type SettingsFields,
  SHARED_TEXTS,
} from '../company-settings'
import { SETTINGS_UNKNOWN } from '../export-document'
import { SETTINGS_PATH, useCompanySettings } from '../use-company-settings'

/**
 * The complete list of fields, from which the schema below takes its names and kinds. A field that
 * is missing here is missing there too, and `z.object` drops keys that it does not know.
 */
const empty = {
  ...Object.fromEntries(SHARED_TEXTS.map((name) => [name, ''])),
  ...DEFAULT_LAYOUT_FIELDS,
  primary_color: DEFAULT_DOCUMENT_COLOR,
} as SettingsFields

/**
 * The type of the default chooses the check: a switch's `true` or `false` gives `z.boolean()`, and
 * a text's `''` gives `optionalText`. The cast is needed because `Object.fromEntries` loses the
 * field names.
 */
const schema = z.object(
  Object.fromEntries(
    Object.entries(empty).map(([name, value]) => [
      name,
      typeof value === 'boolean' ? z.boolean() : optionalText,
    ]),
  ),
) as unknown as z.ZodType<CompanySettings, SettingsFields>

const entries = entriesOf<SettingsFields>()

/** In support mode, the settings can only be read. */
export const SettingsText: typeof entries.TextEntry = (entry) => (
  <entries.TextEntry {...entry} editable={useMayManage()} />
)

export const SettingsSwitch: typeof entries.SwitchEntry = (entry) => (
  <entries.SwitchEntry {...entry} disabled={!useMayManage()} />
)

type SettingsPageProps = { title: string; savedMessage: string; children: ReactNode }

/** A screen that edits some of the company's settings. It has no form until they have been read. */
export function SettingsPage({ title, ...form }: SettingsPageProps) {
  // The role decides who may see the settings, and `useMayManage` who may change them. Without the
  // role they are not even requested, because `enabled` is false.
  const isAllowed = isAdminLike(useAuth().role)
  const account = useAccount()
  const { settings, error, refresh } = useCompanySettings({ enabled: isAllowed })
  // Counts how often the form was started anew. Going from 0 to 1 changes the form's key, so React
  // discards it with all that was typed and mounts one filled from the latest settings. The
  // account is in the key as well, so typed values do not carry over to another account.
  const [round, setRound] = useState(0)
  return (
    <Screen>
      <TitleBar title={title} />
      {isAllowed ? (
        <Loaded record={{ data: settings, error, refresh }} errorTitle={SETTINGS_UNKNOWN}>
          {(known) => (
            <KeyboardAwareScrollView
              bottomOffset={24}
              keyboardShouldPersistTaps="handled"
              contentContainerStyle={styles.page}
            >
              <SettingsForm
                key={`${account} ${round}`}
                {...form}
                settings={known}
                beginAnew={() => setRound((last) => last + 1)}
                onSaved={() => void refresh()}
              />
            </KeyboardAwareScrollView>
          )}
        </Loaded>
      ) : (
        <NotAllowed />
      )}
    </Screen>
  )
}

type SettingsFormProps = Omit<SettingsPageProps, 'title'> & {
  settings: Waiting<CompanySettings>
  beginAnew: () => void
  onSaved: () => void
}

function SettingsForm({ settings, beginAnew, children, ...options }: SettingsFormProps) {
  const mayChange = useMayManage()
  const save = useWrite((changes: OnlyChanges<CompanySettings>) => apiPut(SETTINGS_PATH, changes), {
    fallback: 'تعذّر حفظ الإعدادات',
  })
  const form = useRecordForm({
    ...options,
    schema,
    empty,
    record: settings,
    // Sends only the changed fields. Sending all values would write back fields that nobody
    // touched here, and so undo what someone else has stored in them meanwhile.
    save: (_values, changes) => save.run(changes),
    onClose: beginAnew,
  })
  const { isDirty } = useFormState({ control: form.fields.control })

  // Newer settings fill the form again, unless the person has changed something in it.
  const { waiting, ...stored } = settings
  // The settings that this form was filled with; `useState` keeps the text of the first render and
  // ignores later ones. As text they are compared by content, so a new but equal object is no
  // difference. `waiting` is left out because it says nothing about the values.
  const [filledWith] = useState(JSON.stringify(stored))
  // With unsaved changes the form stays as it is, and catches up once they are saved or taken
  // back.
  const isBehind = filledWith !== JSON.stringify(stored) && !isDirty && form.fieldsReady
  // `SettingsPage` passes a new `beginAnew` on every render. As an effect event it need not be a
  // dependency, so the effect runs only when `isBehind` changes.
  const catchUp = useEffectEvent(beginAnew)
  useEffect(() => {
    if (isBehind) catchUp()
  }, [isBehind])

  return (
    <FormScope form={form}>
      <FormFields saving={form.saving}>{children}</FormFields>
      {waiting ? <WaitingBadge /> : null}
      {mayChange ? (
        <Button
          label={form.saving ? 'جاري الحفظ...' : 'حفظ الإعدادات'}
          disabled={form.saving || !isDirty || !form.fieldsReady}
          onPress={form.submit}
        />
      ) : null}
    </FormScope>
  )
}

const styles = StyleSheet.create({ page: { padding: 16, paddingBottom: 32, gap: 12 } })
