import { useState } from 'react'
import { StyleSheet } from 'react-native'
import { Colors } from '@/ui/colors'
import { platformAlert } from '@/ui/dialogs'
import { fieldBox } from '@/ui/field-frame'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import { TextInput } from '@/ui/text-input'
import { ChosenChips, type ChosenProps } from './chosen-chips'
import { isValidEmail } from './recipients'

export function EmailListInput({ chosen, onChange }: ChosenProps) {
  const [typed, setTyped] = useState('')

  function add() {
    const address = typed.trim()
    if (!address) return
    if (!isValidEmail(address)) {
      return platformAlert('بريد غير صحيح', 'يرجى إدخال بريد إلكتروني صحيح')
    }
    if (chosen.some(({ value }) => value === address)) {
      return platformAlert('مكرر', 'هذا البريد مضاف مسبقاً')
    }
    onChange([...chosen, { value: address, label: address }])
    setTyped('')
  }

  return (
    <Column>
      <Text size={12} color="mutedForeground">
        أدخل بريداً إلكترونياً ثم اضغط (+) لإضافته. يمكنك إضافة أكثر من عنوان.
      </Text>
      <Row>
        <Column grow style={fieldBox()}>
          <TextInput
            accessibilityLabel="بريد المستلم"
            placeholder="أدخل بريد إلكتروني..."
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
            returnKeyType="done"
            submitBehavior="submit"
            value={typed}
            onChangeText={setTyped}
            onSubmitEditing={add}
          />
        </Column>
        <IconButton
          icon="plus"
          label="إضافة البريد"
          color="primaryForeground"
          onPress={add}
          style={styles.add}
        />
      </Row>
      <ChosenChips chosen={chosen} onChange={onChange} />
    </Column>
  )
}

const styles = StyleSheet.create({
  add: {
    width: 48,
    height: 48,
    marginHorizontal: 0,
    borderRadius: Colors.radius,
    backgroundColor: Colors.light.primary,
  },
})
