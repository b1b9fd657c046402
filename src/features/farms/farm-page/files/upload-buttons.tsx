/*
 * Draws the button for photos and, if a handler for it is given, one for documents. A running
 * upload disables both, so a second one can't be started from here. Progress appears on the photo
 * button whichever kind of file is being sent, because that button is there in either case.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { Icon } from '@/ui/icon'

type UploadButtonsProps = {
  uploading: boolean
  onAddPhoto: () => void
  onAddDocument?: () => void
}

export function UploadButtons({ uploading, onAddPhoto, onAddDocument }: UploadButtonsProps) {
  return (
    <View style={styles.row}>
      <Button
        label={uploading ? 'جارٍ الرفع...' : 'إضافة صورة'}
        icon={
          uploading ? (
            <ActivityIndicator size="small" color={Colors.light.primaryForeground} />
          ) : (
            <Icon name="camera" size={18} color="primaryForeground" />
          )
        }
        disabled={uploading}
        onPress={onAddPhoto}
        style={styles.button}
      />
      {onAddDocument ? (
        <Button
          variant="outline"
          label="إضافة مستند"
          icon={<Icon name="file" size={18} color="primary" />}
          disabled={uploading}
          onPress={onAddDocument}
          style={styles.button}
        />
      ) : null}
    </View>
  )
}

/**
 * With `flexGrow`, a lone button fills the row, and two share it or wrap when it is too narrow.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  button: { flexGrow: 1 },
})
