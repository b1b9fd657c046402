/*
 * Shows and saves the app's design settings for an admin-like user. StoredTheme first reads the
 * theme anew and shows a spinner or an error meanwhile; once a read succeeds it mounts ThemeForm
 * with the result. The form keeps a baseline of what was last stored, builds each change against
 * it and moves it forward after a successful save. Users who may not manage see the values but
 * can't change them.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet } from 'react-native'
import { z } from 'zod'
import { optionsOf } from '@/lib/labels'
import { leftToRight } from '@/lib/text/left-to-right'
import { type OwnChange, ownChange } from '@/lib/own-changes'
import { isAdminLike } from '@/lib/roles'
import { type AppTheme, useAppTheme } from '@/lib/sections'
import { useAuth } from '@/lib/session'
import { useMayManage } from '@/lib/use-may-manage'
import { Button } from '@/ui/button'
import { withWhatFailed, platformAlert } from '@/ui/sheets/dialogs'
import { ErrorState } from '@/ui/states/error-state'
import { entriesOf } from '@/ui/forms/entries'
import { FormFields, FormScope, type Saved, useRecordForm } from '@/ui/forms/use-record-form'
import { amountNumber, emptyValues } from '@/ui/forms/value-kinds'
import { Heading } from '@/ui/heading'
import { KeyboardAwareScrollView } from '@/ui/keyboard'
import { Column, Screen } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { NotAllowed } from '@/ui/states/not-allowed'
import { Facts } from '@/ui/record-card'
import { TitleBar } from '@/ui/bars/title-bar'

const TITLE = 'إعدادات التصميم'
const NOTE =
  'يُخزَّن هذا الإعداد في قاعدة البيانات ويمكن استخدامه لاحقًا لتطبيق تغييرات التصميم تلقائيًا.'

/**
 * Each row holds a field name, its label and an example that serves as the placeholder only and is
 * never saved by itself. The literal types from as const let the name be checked against the
 * form's fields.
 */
const COLORS = [
  ['primary_color', 'اللون الأساسي (hex)', '#1a6b3c'],
  ['secondary_color', 'اللون الثانوي (hex)', '#2d8a5e'],
  ['accent_color', 'لون التمييز / الـ Accent (hex)', '#f0c14b'],
] as const

/**
 * The keys of each third entry are the values that get stored, and the texts beside them are what
 * the user sees. Renaming a key would part the choice from themes already saved with it.
 */
const STYLES = [
  ['card_style', 'شكل البطاقات', { flat: 'مسطح', elevated: 'مرفوع', outlined: 'محدد' }],
  ['button_style', 'شكل الأزرار', { rounded: 'مدور', square: 'مربع', pill: 'بيضاوي' }],
  ['font_size_preset', 'حجم الخط', { compact: 'صغير', normal: 'عادي', large: 'كبير' }],
  [
    'section_spacing',
    'المسافة بين الأقسام',
    { compact: 'مضغوطة', normal: 'عادية', spacious: 'واسعة' },
  ],
] as const

const schema = z.object({
  primary_color: z.string(),
  secondary_color: z.string(),
  accent_color: z.string(),
  border_radius: amountNumber,
  card_style: z.string(),
  button_style: z.string(),
  font_size_preset: z.string(),
  section_spacing: z.string(),
})

/**
 * Gives the form its blank values, and its type ties the entry components below to the schema's
 * field names.
 */
const empty = emptyValues(schema)

const { TextEntry, AmountEntry, ChipEntry } = entriesOf<typeof empty>()

/** Leaves out what was never set, and a cleared radius. */
const wholeTheme = (known: AppTheme, values: z.output<typeof schema>): AppTheme =>
  Object.fromEntries(
    Object.entries({ ...known, ...values }).filter(
      ([name, value]) => value !== null && (value !== '' || name in known),
    ),
  )

/**
 * The role is checked before StoredTheme is mounted, so a user without access doesn't start a
 * read.
 */
export const ThemeSettingsScreen = () =>
  isAdminLike(useAuth().role) ? <StoredTheme /> : <NotAllowed />

/** The form is filled once, so it waits for a new read: the answer of an earlier visit may be old. */
function StoredTheme() {
  const { theme, refresh, updateTheme } = useAppTheme()
  // Undefined until the first answer, which shows the spinner. An answer with a null error opens
  // the form; one with a text shows that error. A retry doesn't reset the state, so the error
  // stays until the next answer.
  const [reading, setReading] = useState<{ error: string | null }>()
  const read = () => refresh().then(setReading)
  // The effect event lets the effect with no dependencies call the read of the current render.
  // Listing the read as a dependency would start it again after each render, because it is a new
  // function every time.
  const readAtOpening = useEffectEvent(read)
  useEffect(() => void readAtOpening(), [])

  // ThemeForm must not mount earlier: it takes the theme as its starting state, and a later theme
  // prop wouldn't replace the baseline it holds.
  if (reading?.error === null) return <ThemeForm theme={theme} onSave={updateTheme.run} />
  return (
    <Screen>
      <TitleBar title={TITLE} />
      {reading ? <ErrorState description={reading.error} onRetry={read} /> : <LoadingSpinner />}
    </Screen>
  )
}

type ThemeFormProps = {
  theme: AppTheme
  onSave: (change: OwnChange<AppTheme>) => Promise<Saved>
}

function ThemeForm({ theme, onSave }: ThemeFormProps) {
  // Without this right the save button is missing, the text and amount fields are locked, and the
  // chips stop taking touches.
  const editable = useMayManage()
  // The baseline for the next save: the theme as opened, then the theme as last saved.
  const [known, setKnown] = useState(theme)
  const form = useRecordForm({
    schema,
    empty,
    prefill: theme,
    // If the baseline holds a primary_color and a border_radius of 12 and the user clears both,
    // the empty colour stays, because its name is in the baseline, but the null radius is dropped.
    // An empty colour that the baseline never had is dropped too. Stored names that the form
    // doesn't show are carried along.
    save: (values) =>
      withWhatFailed(onSave(ownChange(known, wholeTheme(known, values))), 'فشل حفظ الإعدادات'),
    // The baseline has to move after each save. Otherwise, changing card_style from flat to
    // elevated, saving and going back to flat would compare flat with the old flat and show no
    // difference.
    onSaved: (_, values) => {
      setKnown(wholeTheme(known, values))
      platformAlert('نجح', 'تم حفظ إعدادات التصميم')
    },
  })
  return (
    <Screen>
      <TitleBar title={TITLE}>
        {editable && (
          <Button
            label="حفظ"
            size="sm"
            variant="secondary"
            loading={form.saving}
            onPress={form.submit}
          />
        )}
      </TitleBar>
      <FormScope form={form}>
        <KeyboardAwareScrollView
          contentContainerStyle={styles.page}
          keyboardShouldPersistTaps="handled"
        >
          <FormFields saving={form.saving}>
            <Heading title="الألوان" />
            {COLORS.map(([name, label, example]) => (
              <TextEntry
                key={name}
                name={name}
                label={label}
                editable={editable}
                placeholder={leftToRight(example)}
                autoCapitalize="none"
                autoCorrect={false}
              />
            ))}
            <Heading title="التدوير (Border Radius)" />
            <AmountEntry
              name="border_radius"
              label="نصف القطر بالبكسل"
              placeholder="12"
              editable={editable}
            />
            <Column gap={12} style={!editable && styles.fixed}>
              {STYLES.map(([name, label, labels]) => (
                <ChipEntry
                  key={name}
                  name={name}
                  label={label}
                  options={optionsOf(labels)}
                  keepsChoice
                />
              ))}
            </Column>
            <Facts facts={[{ icon: 'info', text: NOTE }]} />
          </FormFields>
        </KeyboardAwareScrollView>
      </FormScope>
    </Screen>
  )
}

/**
 * The chip entries are given no editable prop, so fixed blocks touches for their whole column
 * instead.
 */
const styles = StyleSheet.create({
  page: { padding: 16, paddingBottom: 32, gap: 12 },
  fixed: { pointerEvents: 'none' },
})
