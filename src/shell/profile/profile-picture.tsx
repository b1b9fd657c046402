/*
 * Shows the person's picture and, unless it is read-only, makes it a button for choosing a new
 * one. A chosen picture is uploaded by `saveOwnPicture`, whose returned address is shown at once,
 * and the profile is refreshed afterwards. While the upload runs the button is disabled and a
 * spinner takes the place of the camera.
 */
import { useState } from 'react'
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native'
import { useWrite } from '@/lib/records'
import { useAuth } from '@/lib/session'
import { pickImage } from '@/platform/pickers'
import { Avatar } from '@/ui/avatar'
import { Colors } from '@/ui/colors'
import { platformAlert } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { saveOwnPicture } from './own-account'

const SIZE = 90

export function ProfilePicture({ readOnly }: { readOnly: boolean }) {
  const { profile, refreshProfile } = useAuth()
  // The address from the latest upload on this screen, or null before one. It goes ahead of the
  // profile's own address, so the new picture does not have to wait for the refresh.
  const [stored, setStored] = useState<string | null>(null)
  const saving = useWrite(saveOwnPicture, {
    fallback: 'تعذّر رفع الصورة. تحقق من اتصالك بالإنترنت وحاول مجدداً.',
  })

  const change = async () => {
    // The crop is square because the avatar has a single size for both sides. The callback
    // explains that access to the photo library is needed.
    const picture = await pickImage({ quality: 0.7, crop: [1, 1] }, () =>
      platformAlert('صلاحيات مطلوبة', 'يجب السماح بالوصول إلى مكتبة الصور'),
    )
    // Without a picture there is nothing to store and nothing to report.
    if (!picture) return
    const { data, error } = await saving.run(picture)
    // The comparison is with null, so even an empty message would count as a failure.
    if (error !== null) {
      platformAlert('خطأ', error)
      return
    }
    setStored(data)
    await refreshProfile()
    platformAlert('تم', 'تم تحديث الصورة الشخصية')
  }

  // In support mode the profile is somebody else's.
  const address = (!readOnly && stored) || profile?.avatar_url
  const picture = <Avatar name={profile?.full_name} uri={address} size={SIZE} />
  // Read-only viewers get the same avatar without the button and the badge.
  if (readOnly) return picture
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="تغيير الصورة الشخصية"
      accessibilityState={{ busy: saving.running }}
      disabled={saving.running}
      onPress={change}
      style={({ pressed }) => pressed && styles.pressed}
    >
      {picture}
      <View style={styles.badge}>
        {saving.running ? (
          <ActivityIndicator size="small" color="#ffffff" />
        ) : (
          <Icon name="camera" size={15} color="#ffffff" />
        )}
      </View>
    </Pressable>
  )
}

/**
 * The badge is a circle, as its radius of 15 is half of its 30 points. `end` follows the layout
 * direction, so in a right-to-left layout it sits at the lower left.
 */
const styles = StyleSheet.create({
  pressed: { opacity: 0.75 },
  badge: {
    position: 'absolute',
    end: 0,
    bottom: 0,
    width: 30,
    height: 30,
    borderRadius: 15,
    borderWidth: 2,
    borderColor: Colors.light.background,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.light.primary,
  },
})
