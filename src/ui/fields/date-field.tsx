import {
  Fragment,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import { StyleSheet, View, type TextInput as NativeTextInput } from 'react-native'
import { isCalendarDate } from '@/lib/dates'
import { westernDigits } from '@/lib/text/numbers'
import { Colors } from '../colors'
import { buildDate, parseDate, type DateParts } from './date-parts'
import { FieldFrame, fieldBox, fieldAccessibility } from './field-frame'
import { Icon } from '../icon'
import { IconButton } from '../icon-button'
import { Text } from '../text'
import { TextInput } from './text-input'

type Box = keyof DateParts

/** From right to left, so that they read day/month/year, as `formatDate` writes a date. */
const boxes = [
  { box: 'year', name: 'السنة', placeholder: 'السنة', length: 4 },
  { box: 'month', name: 'الشهر', placeholder: 'شهر', length: 2 },
  { box: 'day', name: 'اليوم', placeholder: 'يوم', length: 2 },
] as const

/** After a full box, the focus moves to the first of these that still lacks digits. */
const following: Record<Box, Box[]> = { day: ['month', 'year'], month: ['year', 'day'], year: [] }

const lengthOf = { year: 4, month: 2, day: 2 }

function faultOf({ day, month, year }: DateParts) {
  const date = buildDate(day, month, year)
  if (date === null) return 'أكمل التاريخ: السنة والشهر واليوم'
  if (date === '') return null
  // Such as 1448, a year of the Hijri calendar.
  if (Number(year) < 1600) return 'اكتب السنة الميلادية'
  return isCalendarDate(date) ? null : 'هذا التاريخ غير موجود'
}

const withLeadingZeros = (parts: DateParts) =>
  faultOf(parts) ? parts : parseDate(buildDate(parts.day, parts.month, parts.year) ?? '')

type DateFieldProps = {
  label: string
  /** YYYY-MM-DD, or an empty text for no date. */
  value: string
  onChange: (value: string) => void
  required?: boolean
  error?: string | null
  hint?: string
  disabled?: boolean
  /** Called with whether the typed date can be saved, whenever that changes; see `useValidity`. */
  onValidity?: (ok: boolean) => void
  ref?: Ref<{ focus: () => void }>
}

/** A date typed as day, month and year. `onChange` gets only days that exist, or an empty text. */
export function DateField({
  label,
  value,
  onChange,
  required,
  error,
  hint,
  disabled = false,
  onValidity,
  ref,
}: DateFieldProps) {
  const [parts, setParts] = useState(() => parseDate(value))
  const [seen, setSeen] = useState(value)
  const [reported, setReported] = useState<string | null>(null)
  const [focused, setFocused] = useState(false)
  const inputs = useRef<Partial<Record<Box, NativeTextInput | null>>>({})
  useImperativeHandle(ref, () => ({ focus: () => inputs.current.day?.focus() }), [])

  // The boxes show a change from outside, but ignore the value that was just typed into them.
  if (value !== seen) {
    setSeen(value)
    if (value !== reported) {
      setParts(parseDate(value))
      setReported(null)
    }
  }

  const fault = disabled ? null : faultOf(parts)
  const ok = !fault
  const tell = useEffectEvent((state: boolean) => onValidity?.(state))
  useEffect(() => {
    tell(ok)
    return () => {
      if (!ok) tell(true)
    }
  }, [ok])

  const change = (next: DateParts) => {
    setParts(next)
    const date = buildDate(next.day, next.month, next.year)
    if (date === null || faultOf(next)) return
    setReported(date)
    onChange(date)
  }

  const type = (box: Box, text: string) => {
    const digits = westernDigits(text).replace(/\D/g, '').slice(0, lengthOf[box])
    const next = { ...parts, [box]: digits }
    change(next)
    if (digits.length < lengthOf[box]) return
    const goOn = following[box].find((other) => next[other].length < lengthOf[other])
    if (goOn) inputs.current[goOn]?.focus()
  }

  const leave = () => {
    setFocused(false)
    // The focus moves on before the last digit is drawn, so `parts` may still lack that digit here.
    setParts(withLeadingZeros)
  }

  const shownError = fault ?? error
  const filled = !!(parts.year || parts.month || parts.day)
  return (
    <FieldFrame label={label} required={required} error={shownError} hint={hint}>
      <View
        role="group"
        aria-label={label}
        style={[fieldBox({ error: shownError, focused, disabled }), !disabled && styles.box]}
      >
        <Icon name="calendar" size={18} color="mutedForeground" />
        {boxes.map(({ box, name, placeholder, length }, index) => (
          <Fragment key={box}>
            {index > 0 ? <Text color="mutedForeground">/</Text> : null}
            <TextInput
              ref={(input) => {
                inputs.current[box] = input
              }}
              {...fieldAccessibility(`${label}، ${name}`, required, shownError)}
              value={parts[box]}
              onChangeText={(text) => type(box, text)}
              placeholder={placeholder}
              maxLength={length}
              inputMode="numeric"
              editable={!disabled}
              onFocus={() => setFocused(true)}
              onBlur={leave}
              style={[styles.input, box === 'year' && styles.year]}
            />
          </Fragment>
        ))}
        {filled && !disabled ? (
          <IconButton
            icon="x-circle"
            size={18}
            label={`مسح ${label}`}
            onPress={() => change({ year: '', month: '', day: '' })}
          />
        ) : null}
      </View>
    </FieldFrame>
  )
}

const styles = StyleSheet.create({
  box: { backgroundColor: Colors.light.background },
  input: { textAlign: 'center' },
  year: { flex: 1.5 },
})
