/*
 * Holds the small pieces that request cards and sheets share: the preferred day, the attachment
 * and the delete link. They keep no state and change no record. Asking for confirmation and
 * archiving are left to whoever passes `onPress`.
 */
import { Pressable, StyleSheet } from 'react-native'
import { isImageFile } from '@/lib/text/stored-files'
import { openWebAddress } from '@/lib/web-addresses'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { platformAlert } from '@/ui/sheets/dialogs'
import { formatDate } from '@/ui/format'
import { Icon } from '@/ui/icon'
import { Picture } from '@/ui/photos/picture'
import type { Fact } from '@/ui/record-card'
import type { InvestorRequest } from './request'

/**
 * Without a day the text stays empty, so callers can pass the fact on without checking first.
 */
export const preferredDayOf = ({ preferred_date }: InvestorRequest): Fact => ({
  icon: 'calendar',
  text: preferred_date && `التاريخ المفضل: ${formatDate(preferred_date)}`,
})

/** An image, or a button for any other file. A tap opens it outside the app. */
export function AttachmentLink({ url }: { url: string | null | undefined }) {
  if (!url) return null
  // The query is cut off before the ending is read: "plan.PDF?v=2" gives "plan.PDF", which counts
  // as a PDF once in lower case. The full address is still the one opened.
  const [name = ''] = url.split('?')
  const isPdf = name.toLowerCase().endsWith('.pdf')
  // A failed opening ends in an alert, so the press leaves no unhandled rejection.
  const open = () => openWebAddress(url).catch(() => platformAlert('خطأ', 'تعذّر فتح المرفق'))
  return isImageFile(name) ? (
    <Pressable accessibilityRole="button" accessibilityLabel="عرض المرفق" onPress={open}>
      <Picture uri={url} alt="" style={styles.picture} />
    </Pressable>
  ) : (
    <Button
      variant="outline"
      size="sm"
      label={isPdf ? 'عرض ملف PDF' : 'عرض المرفق'}
      icon={<Icon name={isPdf ? 'file-text' : 'paperclip'} size={16} color="primary" />}
      onPress={open}
    />
  )
}

export const DeleteLink = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Button
    variant="ghost"
    size="sm"
    color="danger"
    label={label}
    icon={<Icon name="trash-2" size={14} color="danger" />}
    onPress={onPress}
    style={styles.link}
  />
)

const styles = StyleSheet.create({
  picture: { height: 160, borderRadius: Colors.radius, backgroundColor: Colors.light.muted },
  link: { alignSelf: 'flex-end' },
})
