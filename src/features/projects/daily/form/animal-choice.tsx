import { useState } from 'react'
import { useController } from 'react-hook-form'
import { FlatList, Pressable, StyleSheet } from 'react-native'
import { useBirths, useBreedingAnimals } from '@/features/livestock'
import { toggled } from '@/lib/labels'
import { BottomSheet } from '@/ui/bottom-sheet'
import { Button } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { FieldFrame, fieldBox } from '@/ui/field-frame'
import { Icon } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { SearchBar } from '@/ui/search-bar'
import { Text } from '@/ui/text'
import type { RecordedProject } from '../recorded-project'
import type { DailyRecordForm } from './entry-values'

const KINDS = {
  female: { label: 'أنثى', color: HUES.darkPink },
  male: { label: 'ذكر', color: HUES.azure },
  birth: { label: 'مولود', color: HUES.cyan },
}

type AnimalChoice = { value: string; label: string; kind: keyof typeof KINDS }

const GONE = ['dead', 'sold', 'culled', 'transferred']

/** The registered animals that are still in a project's herd. */
export function useAnimalChoices(project: RecordedProject, enabled: boolean) {
  const adults = useBreedingAnimals(project, { enabled })
  const births = useBirths(project, {}, { enabled })
  const choices = [
    ...adults.rows
      .filter(({ status, waiting }) => status === 'active' && waiting !== 'creation')
      .map(({ id, tag, name, gender }) =>
        choiceOf(id, gender === 'male' ? 'male' : 'female', tag, name),
      ),
    ...births.rows
      .filter(({ status, waiting }) => !GONE.includes(status ?? '') && waiting !== 'creation')
      .filter(({ health_status }) => health_status !== '__shadow__')
      .map(({ id, tag, birth_number, name }) => choiceOf(id, 'birth', tag || birth_number, name)),
  ]
  return {
    choices: choices.filter(({ label }) => label),
    loading: adults.loading,
    error: (adults.error ?? births.error) && 'تعذّر تحميل قائمة الحيوانات، ويمكن حفظ السجل بدونها',
  }
}

const choiceOf = (
  value: string,
  kind: AnimalChoice['kind'],
  ...names: (string | null | undefined)[]
): AnimalChoice => ({
  value,
  kind,
  label: names
    .map((name) => name?.trim())
    .filter(Boolean)
    .join(' — '),
})

type ListName = 'treatment_animal_ids' | 'vaccine_animal_ids'

export function AnimalDropdownSelect({
  name,
  label,
  animals,
}: {
  name: ListName
  label: string
  animals: AnimalChoice[]
}) {
  const { value: chosen, onChange } = useController<DailyRecordForm, ListName>({ name }).field
  const [open, setOpen] = useState(false)
  const [search, setSearch] = useState('')
  if (animals.length === 0) return null
  const found = animals.filter((animal) =>
    animal.label.toLowerCase().includes(search.trim().toLowerCase()),
  )
  const isLong = animals.length >= 10
  const ids = new Set(chosen)
  const hasAll = animals.every(({ value }) => ids.has(value))
  const text = chosen.length > 0 ? `${chosen.length} حيوان محدد` : 'اختر...'
  return (
    <FieldFrame label={label}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${label}: ${text}`}
        onPress={() => {
          setSearch('')
          setOpen(true)
        }}
        style={fieldBox()}
      >
        <Column grow>
          <Text size={15} color={chosen.length > 0 ? 'primary' : 'mutedForeground'}>
            {text}
          </Text>
        </Column>
        <Icon name="chevron-down" size={18} color="mutedForeground" />
      </Pressable>
      <BottomSheet
        visible={open}
        onClose={() => setOpen(false)}
        title={label}
        reach={0.72}
        scrolls={false}
        action={
          <Button
            variant="ghost"
            size="sm"
            label={hasAll ? 'إلغاء الكل' : 'تحديد الكل'}
            onPress={() => onChange(hasAll ? [] : animals.map(({ value }) => value))}
          />
        }
        footer={<Button label={`تأكيد (${chosen.length})`} onPress={() => setOpen(false)} />}
      >
        {isLong ? (
          <Column style={styles.search}>
            <SearchBar value={search} onChangeText={setSearch} />
          </Column>
        ) : null}
        <FlatList
          data={found}
          keyboardShouldPersistTaps="handled"
          style={isLong && styles.steady}
          extraData={chosen}
          keyExtractor={({ value }) => value}
          renderItem={({ item: { value, label, kind } }) => (
            <Pressable
              accessibilityRole="checkbox"
              accessibilityLabel={label}
              aria-checked={ids.has(value)}
              onPress={() => onChange(toggled(chosen, value))}
              style={styles.animal}
            >
              <Icon
                name={ids.has(value) ? 'check-square' : 'square'}
                color={ids.has(value) ? 'primary' : 'mutedForeground'}
              />
              <Column grow>
                <Text size={15}>{label}</Text>
              </Column>
              <Text size={12} color={KINDS[kind].color}>
                {KINDS[kind].label}
              </Text>
            </Pressable>
          )}
        />
      </BottomSheet>
    </FieldFrame>
  )
}

const styles = StyleSheet.create({
  search: { padding: 12 },
  // Or the sheet would jump with every letter of a search.
  steady: { height: 340 },
  animal: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 16,
  },
})
