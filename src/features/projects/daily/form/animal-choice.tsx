import { useState } from 'react'
import { useController } from 'react-hook-form'
import { FlatList, Pressable, StyleSheet } from 'react-native'
import { toggled } from '@/lib/labels'
import { readRows, useRecord } from '@/lib/records'
import { BottomSheet } from '@/ui/bottom-sheet'
import { Button } from '@/ui/button'
import { FieldFrame, fieldBox } from '@/ui/field-frame'
import { Icon } from '@/ui/icon'
import { Column } from '@/ui/layout'
import { Text } from '@/ui/text'
import type { RecordedProject } from '../recorded-project'
import type { DailyRecordForm } from './entry-values'

const KINDS = {
  female: { label: 'أنثى', color: '#be185d' },
  male: { label: 'ذكر', color: '#2563eb' },
  birth: { label: 'مولود', color: '#0891b2' },
}

type AnimalChoice = { value: string; label: string; kind: keyof typeof KINDS }

type Registered = { id: string } & Partial<
  Record<'tag' | 'name' | 'birth_number' | 'gender' | 'status' | 'health_status', string | null>
>

/** The registered animals that are still in a project's herd. */
export const useAnimalChoices = ({ id, farm_id }: RecordedProject, enabled: boolean) =>
  useRecord({
    key: ['animal-choices', id],
    enabled,
    offlineCopy: { key: `animal_choices:${id}`, seconds: 7 * 86_400 },
    read: async () => {
      const path = `/farms/${farm_id}/projects/${id}`
      const [adults, births] = await Promise.all([
        readRows<Registered>(`${path}/mothers?status=active`),
        readRows<Registered>(`${path}/births`),
      ])
      const isInHerd = ({ status, health_status }: Registered) =>
        health_status !== '__shadow__' &&
        !['dead', 'sold', 'culled', 'transferred'].includes(status ?? '')
      return [
        ...adults.rows
          .filter(({ status }) => status === 'active')
          .map((animal) => choiceOf(animal, animal.gender === 'male' ? 'male' : 'female')),
        ...births.rows.filter(isInHerd).map((birth) => choiceOf(birth, 'birth')),
      ].filter(({ label }) => label)
    },
  })

const choiceOf = (
  { id, tag, birth_number, name }: Registered,
  kind: AnimalChoice['kind'],
): AnimalChoice => ({
  value: id,
  label: [tag?.trim() || birth_number?.trim(), name?.trim()].filter(Boolean).join(' — '),
  kind,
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
  if (animals.length === 0) return null
  const ids = new Set(chosen)
  const hasAll = animals.every(({ value }) => ids.has(value))
  const text = chosen.length > 0 ? `${chosen.length} حيوان محدد` : 'اختر...'
  return (
    <FieldFrame label={label}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${label}: ${text}`}
        onPress={() => setOpen(true)}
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
        <FlatList
          data={animals}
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
  animal: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 16,
  },
})
