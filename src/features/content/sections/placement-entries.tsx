/*
 * Lets the user choose where a new section goes and shows the audience that follows from it.
 * Without a farm the choice is a page; with one it is a scope, while the page stays as the form
 * has it. The entries write to the form, and PlacementEntries watches the same two fields, so the
 * note follows each tap. It uses the same placedKey as the form does on saving, which keeps note
 * and stored key in step.
 */
import { useFormState, useWatch } from 'react-hook-form'
import { Pressable, StyleSheet } from 'react-native'
import {
  ALL_PAGE_TARGETS,
  buildFarmSectionKey,
  type FarmType,
  getPageLabel,
  type Reach,
} from '@/lib/sections'
import { Colors, HUES, tintOf } from '@/ui/colors'
import { FieldFrame } from '@/ui/fields/field-frame'
import { ChipPicker } from '@/ui/forms/chip-picker'
import { labelIn, useEntry } from '@/ui/forms/entries'
import { Icon } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { SectionAudienceNote } from '@/ui/sections/section-audience-note'
import { Text } from '@/ui/text'
import { FLOWS, isPage, type FarmWithSections } from './pages'

/** The key under which a new section is stored. */
export function placedKey(page: string, scope: Reach, farm?: FarmWithSections) {
  // For the page "farm_overview" and a farm of the flow `manage`, 'global' gives "farm_overview"
  // and 'semi_global' gives "farm_overview_manage"; 'farm' also brings in the farm's id. Without a
  // farm the scope is ignored, which matters because the form starts with 'farm' even then.
  if (!farm || scope === 'global') return page
  return scope === 'farm' ? buildFarmSectionKey(page, farm.id, farm.flow) : `${page}_${farm.flow}`
}

/** Where a new section is shown: on which page; or, if the form was opened for a farm, on which farms. */
export function PlacementEntries({ farm }: { farm?: FarmWithSections }) {
  // Needs the surrounding form's context, as no control is passed.
  const [page, scope] = useWatch({ name: ['page_target', 'scope'] })
  return (
    <>
      {farm ? <ScopeEntry flow={farm.flow} /> : <PageEntry />}
      <SectionAudienceNote pageKey={placedKey(page, scope, farm)} />
    </>
  )
}

function PageEntry() {
  const label = 'الصفحة المستهدفة'
  const { value: chosen, onChange } = useEntry('page_target', label, getPageLabel)
  // The page with which the form opened, not the one chosen now. If it isn't a known page it gets
  // a chip of its own in front, and that chip stays when another is chosen, so the user can go
  // back to it.
  const first: string = useFormState().defaultValues?.page_target
  const keys = isPage(first) ? ALL_PAGE_TARGETS : [first, ...ALL_PAGE_TARGETS]
  return (
    <ChipPicker
      label={label}
      options={keys.map((value) => ({ value, label: getPageLabel(value), color: HUES.green }))}
      value={chosen}
      onSelect={onChange}
      keepsChoice
      oneRow
    />
  )
}

function ScopeEntry({ flow }: { flow: FarmType }) {
  const title = 'نطاق القسم'
  // Ordered from the narrowest reach to the widest. The colour of a row is used only while it is
  // chosen.
  const scopes: [Reach, label: string, hint: string, color: string][] = [
    ['farm', 'هذه المزرعة فقط', 'خاص بهذه المزرعة فقط', HUES.darkAmber],
    ['semi_global', FLOWS[flow].farms, 'يظهر لنوع هذه المزرعة فقط', FLOWS[flow].sectionColor],
    ['global', 'جميع المزارع', 'يظهر في كل المزارع', HUES.green],
  ]
  // Needed only to turn the chosen scope into its label for the form entry; the rows below are
  // drawn from `scopes`, which also has hints and colours.
  const options = scopes.map(([value, label]) => ({ value, label }))
  const { value: chosen, onChange } = useEntry('scope', title, labelIn(options))
  return (
    <FieldFrame label={title}>
      <Column gap={6} role="radiogroup" aria-label={title}>
        {scopes.map(([scope, label, hint, color]) => {
          // The choice shows in the icon and in `aria-checked` as well as in the colour, so it
          // doesn't depend on seeing colours.
          const isChosen = scope === chosen
          return (
            <Pressable
              key={scope}
              role="radio"
              aria-label={label}
              aria-checked={isChosen}
              onPress={() => onChange(scope)}
              style={[
                styles.scope,
                isChosen && { borderColor: color, backgroundColor: tintOf(color) },
              ]}
            >
              <Icon
                name={isChosen ? 'check-circle' : 'circle'}
                color={isChosen ? color : 'mutedForeground'}
              />
              <Column grow gap={0}>
                <Text weight="semibold" color={isChosen ? color : 'foreground'}>
                  {label}
                </Text>
                <Text size={12} color="mutedForeground">
                  {hint}
                </Text>
              </Column>
            </Pressable>
          )
        })}
      </Column>
    </FieldFrame>
  )
}

const styles = StyleSheet.create({
  scope: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: Colors.radius,
    borderColor: Colors.light.border,
  },
})
