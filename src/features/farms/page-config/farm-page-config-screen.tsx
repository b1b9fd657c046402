/*
 * Lets a manager arrange the tabs and overview blocks for each pair of farm type and audience,
 * inside a sheet. The choices of mode, farm type and audience are local state that selects which
 * list of the configuration is edited. Edits travel up from the list editors as partial
 * configurations into `change` of the admin hook, and reach the server only when `save` runs.
 * People without the right to manage see the choices and notes, but neither the editor nor the
 * save button.
 */
import { router } from 'expo-router'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import type { FarmType } from '@/features/farm-records'
import { useMayManage } from '@/lib/use-may-manage'
import { Button } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { platformAlert, reportFailure } from '@/ui/sheets/dialogs'
import { ErrorState } from '@/ui/states/error-state'
import { FilterChip } from '@/ui/lists/filter-chip'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { Facts } from '@/ui/record-card'
import { TabBar } from '@/ui/bars/tab-host'
import { Text } from '@/ui/text'
import { BlockListEditor } from './block-list-editor'
import type { FarmAudience, FarmTypeConfig } from './farm-page-config'
import { TabListEditor } from './tab-list-editor'
import { useFarmPageConfigAdmin } from './use-farm-page-config'

/**
 * The order of the keys is the order of the chips, because `Choice` reads its options from this
 * object. The `Record` type makes a new farm type without a label a compile error.
 */
const FARM_TYPE_CHOICE_LABELS: Record<FarmType, string> = {
  establish: 'مزرعة تأسيس',
  manage: 'مزرعة إدارة',
}
const AUDIENCE_CHOICE_LABELS: Record<FarmAudience, string> = {
  investor: 'عميل / مستثمر',
  staff: 'موظفون / إدارة',
}
/**
 * `tabs` is the mode that `ListEditor` compares with; any other id shows the blocks.
 */
const MODES = [
  { id: 'blocks', label: 'محتوى الصفحة الرئيسية' },
  { id: 'tabs', label: 'التبويبات' },
]

/** Says which pages of a farm ignore this configuration, because their tabs are fixed. */
const fixedTabsNote = (type: FarmType, audience: FarmAudience) => {
  // Checked before the farm type, so investors get this note for both types. Staff of a managed
  // farm get no text at all, since the function then returns undefined.
  if (audience === 'investor')
    return 'صفحة المزرعة لدى العميل / المستثمر لها تبويبات ثابتة، ولا تتبع هذا الإعداد.'
  if (type === 'establish')
    return 'تتبع هذا الإعداد المزرعة المفتوحة من «مزارعي» أو التقويم. أما المفتوحة من «المزارع» أو لوحة الموظف فلها تبويبات ثابتة.'
}

type FarmPageConfigScreenProps = {
  visible: boolean
  onClose: () => void
  /**
   * Read at each opening. A change while the sheet is open doesn't move the selection.
   */
  defaultFarmType?: FarmType
  /** Called when somebody goes on to another screen, which the caller's own sheet would cover. */
  onLeave?: () => void
}

/** Where administrators decide what a farm's page shows to whom, and in which order. */
export function FarmPageConfigScreen({
  visible,
  onClose,
  defaultFarmType = 'manage',
  onLeave,
}: FarmPageConfigScreenProps) {
  const canEdit = useMayManage()
  // `visible` goes to the hook because it reads the stored configuration only while the sheet is
  // open, and anew for each opening.
  const { config, change, loading, error, reload, saving, save } = useFarmPageConfigAdmin(visible)

  // Holds the last `visible` that was handled, so that an opening can be told from an ordinary
  // render. It starts as false, which makes a sheet that is mounted open count as an opening too.
  const [opened, setOpened] = useState(false)
  const [mode, setMode] = useState('tabs')
  const [farmType, setFarmType] = useState(defaultFarmType)
  const [audience, setAudience] = useState<FarmAudience>('staff')
  // Setting state during render makes React render again before it shows anything, so the previous
  // selection doesn't flash up. The state outlives a closed sheet and `useState` ignores later
  // values of `defaultFarmType`, hence the reset. `setOpened` must run in this branch, or the
  // condition would stay true and the render would loop.
  if (visible !== opened) {
    setOpened(visible)
    if (visible) {
      setMode('tabs')
      setFarmType(defaultFarmType)
      setAudience('staff')
    }
  }

  // The success message depends on what `reportFailure` resolves to, so a failed save doesn't
  // announce success.
  const submit = async () => {
    if (await reportFailure(save(), 'فشل الحفظ — حاول مرة أخرى'))
      platformAlert('تم الحفظ', 'تم حفظ الإعدادات بنجاح')
  }

  // Closes this sheet after the navigation has begun, then tells the caller, whose own sheet may
  // need to close as well. Edits aren't saved on the way.
  const openSections = (page: string) => {
    router.push({ pathname: '/(app)/sections', params: { page } })
    onClose()
    onLeave?.()
  }

  // The choices and the editor depend on `config` alone, so they stay hidden until the stored
  // configuration has been read. The sheet can't be closed during a save. The editor's `key` joins
  // farm type and audience, so switching either one mounts a fresh editor and carries no list
  // state over to another list.
  return (
    <PageSheet
      visible={visible}
      onClose={onClose}
      canClose={!saving}
      title="إعداد صفحة المزرعة"
      action={
        canEdit && config ? (
          <Button size="sm" label="حفظ" loading={saving} onPress={submit} />
        ) : null
      }
    >
      {loading ? <LoadingSpinner /> : null}
      {error ? <ErrorState description={error} onRetry={reload} /> : null}
      {config ? (
        <>
          <TabBar fill tabs={MODES} selected={mode} onSelect={setMode} />
          <Choice
            label="نوع المزرعة"
            labels={FARM_TYPE_CHOICE_LABELS}
            value={farmType}
            onChange={setFarmType}
          />
          <Choice
            label="نوع المستخدم"
            labels={AUDIENCE_CHOICE_LABELS}
            value={audience}
            onChange={setAudience}
          />
          <View>
            <Text weight="bold" size={15} accessibilityRole="header">
              {mode === 'tabs'
                ? `التبويبات — ${FARM_TYPE_CHOICE_LABELS[farmType]} / ${AUDIENCE_CHOICE_LABELS[audience]}`
                : `بلوكات الصفحة الرئيسية — ${FARM_TYPE_CHOICE_LABELS[farmType]}`}
            </Text>
            <Text size={13} color="mutedForeground">
              {mode === 'tabs'
                ? 'فعّل/عطّل التبويبات واضبط ترتيبها وأسماءها وأضف محتوى مخصصاً لكل منها'
                : 'تحكم بالبلوكات داخل تبويب الرئيسية — أخفِ أي بلوك أو أعد ترتيبه وأضف أقسام مخصصة'}
            </Text>
            <Facts
              facts={[
                { icon: 'eye-off', text: fixedTabsNote(farmType, audience), color: HUES.darkAmber },
              ]}
            />
          </View>
          {canEdit ? (
            <ListEditor
              key={`${farmType} ${audience}`}
              mode={mode}
              config={config[farmType]}
              audience={audience}
              onChange={(lists) => change(farmType, lists)}
              onOpenSections={openSections}
            />
          ) : (
            <Text color="mutedForeground">لديك صلاحية عرض فقط</Text>
          )}
        </>
      ) : null}
    </PageSheet>
  )
}

type ListEditorProps = {
  mode: string
  config: FarmTypeConfig
  audience: FarmAudience
  /**
   * Takes only the list that changed; the hook lays it over the earlier edits of the same farm
   * type.
   */
  onChange: (lists: Partial<FarmTypeConfig>) => void
  onOpenSections: (page: string) => void
}

function ListEditor({ mode, config, audience, onChange, onOpenSections }: ListEditorProps) {
  // With `as const` the key keeps its literal type, `staff_blocks` or `investor_blocks`, which is
  // what allows it to index the configuration.
  const blockKey = `${audience}_blocks` as const
  return mode === 'tabs' ? (
    <TabListEditor
      tabs={config[audience]}
      onChange={(tabs) => onChange({ [audience]: tabs })}
      onOpenSections={onOpenSections}
    />
  ) : (
    <BlockListEditor
      blocks={config[blockKey]}
      onChange={(blocks) => onChange({ [blockKey]: blocks })}
      onOpenSections={onOpenSections}
    />
  )
}

type ChoiceProps<T extends string> = {
  label: string
  labels: Record<T, string>
  value: T
  onChange: (value: T) => void
}

/**
 * The type parameter ties `value` and `onChange` to the keys of `labels`. `Object.keys` returns
 * plain strings, so the cast restores that type; it holds as long as `labels` has no extra keys.
 */
function Choice<T extends string>({ label, labels, value, onChange }: ChoiceProps<T>) {
  return (
    <View>
      <Text weight="semibold">{label}</Text>
      <View style={styles.chips}>
        {(Object.keys(labels) as T[]).map((option) => (
          <FilterChip
            key={option}
            accent="primary"
            label={labels[option]}
            selected={option === value}
            onPress={() => onChange(option)}
          />
        ))}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({ chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 } })
