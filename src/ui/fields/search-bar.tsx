/*
 * Draws a search input with an icon and, while there is text, a button that clears it. The text
 * belongs to the caller; only the focus is kept here, to choose the border.
 */
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'
import { Colors } from '../colors'
import { fieldBox } from './field-frame'
import { Icon } from '../icon'
import { IconButton } from '../icon-button'
import { TextInput, type TextInputProps } from './text-input'

type SearchBarProps = {
  value: string
  onChangeText: (text: string) => void
  /**
   * Leaving it out gives the default text. An empty text shows no placeholder, and the
   * accessibility label then falls back to a fixed word.
   */
  placeholder?: string
  /**
   * Called only by the clear button, after the text has been emptied; deleting the letters by hand
   * does not call it.
   */
  onClear?: () => void
  autoFocus?: boolean
  ref?: TextInputProps['ref']
}

export function SearchBar({
  value,
  onChangeText,
  placeholder = 'بحث...',
  onClear,
  autoFocus,
  ref,
}: SearchBarProps) {
  const [focused, setFocused] = useState(false)
  return (
    <View style={[fieldBox({ focused }), !focused && styles.quiet]}>
      <Icon name="search" size={18} color="mutedForeground" />
      <TextInput
        ref={ref}
        accessibilityLabel={placeholder || 'بحث'}
        value={value}
        onChangeText={onChangeText}
        placeholder={placeholder}
        autoFocus={autoFocus}
        returnKeyType="search"
        inputMode="search"
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
      />
      {value ? (
        <IconButton
          icon="x"
          size={18}
          label="مسح البحث"
          onPress={() => {
            onChangeText('')
            onClear?.()
          }}
        />
      ) : null}
    </View>
  )
}

/**
 * Comes after the shared box styles and so overrides their border. It is left out during focus,
 * because it would hide the focus colour.
 */
const styles = StyleSheet.create({ quiet: { borderColor: Colors.light.border } })
