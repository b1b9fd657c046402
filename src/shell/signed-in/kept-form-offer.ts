import { useEffect } from 'react'
import { currentUserId } from '@/lib/account'
import { useAuth } from '@/lib/session'
import { readFileSize } from '@/platform/files'
import { deleteOtherPhotos, keepPhoto, readPendingPhoto } from '@/platform/kept-photos'
import { platformAlert } from '@/ui/sheets/dialogs'
import {
  forgetKeptForm,
  keepForm,
  type KeptForm,
  readKeptForm,
  reopenForm,
} from '@/ui/forms/kept-form'
import { isUnsent } from '@/ui/photos/upload-photo'

/** The form with its photos that still exist, and with the one that was being taken. */
async function gather({ cameraSince, values, ...form }: KeptForm, account: string) {
  const images: string[] = []
  for (const photo of (values.images ?? []) as string[]) {
    if (!isUnsent(photo) || (await readFileSize(photo)) !== null) images.push(photo)
  }
  const pending = cameraSince && (await readPendingPhoto(cameraSince))
  // The photo is in the cache, which the system may clear while the form waits.
  if (pending) images.push(await keepPhoto({ uri: pending, name: '' }, account))
  return { ...form, values: { ...values, images } }
}

async function offerKeptForm(account: string) {
  const kept = await readKeptForm()
  const form = kept && (await gather(kept, account))
  if (account !== currentUserId()) return
  if (form) await keepForm(form)
  deleteOtherPhotos(account, form?.values.images ?? [])
  if (!form) return
  const photos = form.values.images.some(isUnsent) ? ' مع الصورة' : ''
  platformAlert(
    'نموذج لم يُحفظ',
    `أغلق الهاتف التطبيق أثناء التقاط صورة. ما أدخلته محفوظ${photos}.`,
    [
      { text: 'تجاهل', style: 'destructive', onPress: () => void forgetKeptForm() },
      { text: 'متابعة', onPress: () => reopenForm(form) },
    ],
  )
}

/** Offers the form that was open when the phone ended the app behind the camera. */
export function useKeptFormOffer() {
  const userId = useAuth().user?.id
  useEffect(() => {
    if (!userId) return
    offerKeptForm(userId).catch((error) => console.warn('No form was brought back:', error))
  }, [userId])
}
