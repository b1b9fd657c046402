/*
 * Edits a `Recipients` value for addresses typed by hand: a text box, a plus button, and chips for
 * those already chosen. It holds no state of its own. Keystrokes, additions and chip changes go
 * out through `onChange` as a new `Recipients`, which the caller must pass back as `value` for the
 * screen to follow.
 */
import { StyleSheet } from 'react-native'
import { Colors } from '@/ui/colors'
import { platformAlert } from '@/ui/sheets/dialogs'
import { fieldBox } from '@/ui/fields/field-frame'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import { TextInput } from '@/ui/fields/text-input'
import { ChosenChips } from './chosen-chips'
import { type Recipients, withTypedAddress } from './recipients'

export const tellNoAddress = () => platformAlert('بريد غير صحيح', 'يرجى إدخال بريد إلكتروني صحيح')

type EmailListInputProps = {
  value: Recipients
  onChange: (recipients: Recipients) => void
  /**
   * Reaches the text box only. `RecipientsBlock` stops taps on the button and the chips through
   * its own style.
   */
  editable: boolean
}

export function EmailListInput({ value, onChange, editable }: EmailListInputProps) {
  const { chosen, typed = '' } = value

  function add() {
    const added = withTypedAddress(value)
    if (!added) return tellNoAddress()
    if (added.chosen !== chosen) onChange(added)
    else if (typed.trim()) platformAlert('مكرر', 'هذا البريد مضاف مسبقاً')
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
            editable={editable}
            value={typed}
            onChangeText={(text) => onChange({ ...value, typed: text })}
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
      <ChosenChips chosen={chosen} onChange={(others) => onChange({ ...value, chosen: others })} />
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
