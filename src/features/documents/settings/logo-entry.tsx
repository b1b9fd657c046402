/*
 * Shows the company's logo and lets a manager replace or remove it. A press picks a picture,
 * uploads it, and puts the address that the server returns into the form's `logo_url` field;
 * removing it sets that field to an empty string. The stored settings change only when the form is
 * saved.
 */
import { StyleSheet, View } from 'react-native'
import { useWrite } from '@/lib/records'
import { postFile } from '@/lib/uploads'
import { useMayManage } from '@/lib/use-may-manage'
import { type PickedFile, pickImage } from '@/platform/pickers'
import { ActionButton } from '@/ui/action-button'
import { Colors } from '@/ui/colors'
import { platformAlert } from '@/ui/sheets/dialogs'
import { useEntry } from '@/ui/forms/entries'
import { useFormValidity } from '@/ui/forms/use-record-form'
import { Icon } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { Picture } from '@/ui/photos/picture'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { useSingleRun } from '@/ui/use-single-run'
import { SETTINGS_PATH } from '../use-company-settings'

/**
 * A failure while picking becomes an alert and null, so the caller carries on as if nothing had
 * been picked and needs no error handling of its own.
 */
async function pickLogo() {
  try {
    return await pickImage({ quality: 0.8, crop: [3, 1] }, () =>
      platformAlert('إذن مطلوب', 'يرجى السماح بالوصول إلى مكتبة الصور من إعدادات الجهاز'),
    )
  } catch {
    platformAlert('خطأ', 'تعذّر رفع الشعار')
    return null
  }
}

/**
 * Resolves to the address of the stored picture, or to undefined if the answer has none, which the
 * caller treats as a failure.
 */
async function uploadLogo({ uri, name }: PickedFile) {
  // The file's name decides the type, in any letter case: `Logo.PNG` gives `png`. Any name without
  // one of the three endings, such as `photo.jpg`, falls back to `jpg`.
  const ext = /\.(jpeg|png|webp)$/.exec(name.toLowerCase())?.[1] ?? 'jpg'
  // There is no type `image/jpg`, so `jpg` becomes `image/jpeg`; the others match their ending, as
  // `png` gives `image/png`.
  const mimeType = `image/${ext === 'jpg' ? 'jpeg' : ext}`
  const bodyOf = (base64: string) => ({ base64, mimeType, ext })
  return (await postFile<{ url?: string }>(`${SETTINGS_PATH}/logo`, uri, bodyOf)).url
}

/** The picture is uploaded at once, and becomes the company's logo when the form is saved. */
export function LogoEntry({ title, hint }: { title: string; hint: string }) {
  const mayChange = useMayManage()
  const { value, onChange } = useEntry('logo_url', title, (url) => url && 'صورة')
  const reportFinished = useFormValidity('logo_url')
  const upload = useWrite(uploadLogo, { quiet: true })

  // Both buttons are disabled while this runs. Otherwise someone could remove the logo during an
  // upload, and the finished upload would bring one back.
  const change = useSingleRun(async () => {
    // Reports the field as unfinished for as long as picking and uploading take, since `logo_url`
    // still holds the previous address until then.
    reportFinished(false)
    const picked = await pickLogo()
    if (picked) {
      // Without an address the field keeps its previous value, and the alert shows the write's own
      // error if there is one.
      const { data: address, error } = await upload.run(picked)
      if (address) onChange(address)
      else platformAlert('خطأ', error ?? 'فشل رفع الشعار')
    }
    // Has to be reached on every path, also when nothing was picked or the upload failed;
    // otherwise the field would stay reported as unfinished.
    reportFinished(true)
  })

  return (
    <TitledCard title={title}>
      {value ? (
        <Picture uri={value} alt="شعار الشركة" contentFit="contain" style={styles.logo} />
      ) : (
        <View style={[styles.logo, styles.none]}>
          <Icon name="image" size={22} color="mutedForeground" />
          <Text size={12} color="mutedForeground">
            لا يوجد شعار
          </Text>
        </View>
      )}
      {mayChange ? (
        <>
          <Row>
            <ActionButton
              icon={upload.running ? 'loader' : 'upload'}
              label={upload.running ? 'جاري الرفع...' : value ? 'تغيير الشعار' : 'رفع شعار'}
              disabled={change.running}
              onPress={() => void change.run()}
            />
            {value ? (
              <ActionButton
                icon="x"
                color="danger"
                label="حذف"
                accessibilityLabel="حذف الشعار"
                disabled={change.running}
                onPress={() => onChange('')}
              />
            ) : null}
          </Row>
          <Text size={12} color="mutedForeground">
            {hint}
          </Text>
        </>
      ) : null}
    </TitledCard>
  )
}

const styles = StyleSheet.create({
  logo: { width: 200, height: 70, alignSelf: 'center' },
  none: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: Colors.light.mutedForeground,
    borderRadius: Colors.radius,
  },
})
