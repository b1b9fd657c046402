import { useState } from 'react'
import { extractError } from '@/lib/errors'
import { pickDocument, type PickedFile, pickImage } from '@/platform/pickers'
import { ActionButton } from '../action-button'
import { Card } from '../card'
import { Colors } from '../colors'
import { platformAlert } from '../sheets/dialogs'
import { Icon } from '../icon'
import { IconButton } from '../icon-button'
import { Row } from '../layout'
import { Picture } from '../photos/picture'
import { Text } from '../text'

export type FileOfPhone = { name: string; uri: string; mimeType: string }

/** A file on the phone; or, after a refused save, one that is stored already. */
type Attachment = FileOfPhone | { name: string; url: string }

/** The file of a form. `store` returns its address, or an error: then the form must not be saved. */
export function useAttachment(
  storedAt: string | null | undefined,
  upload: (file: FileOfPhone) => Promise<string | undefined>,
) {
  const [file, onChange] = useState<Attachment | null>(
    storedAt ? { url: storedAt, name: 'المرفق' } : null,
  )
  const [uploading, setUploading] = useState(false)

  const store = async (fallback?: string): Promise<{ url?: string; error: string | null }> => {
    if (!file || 'url' in file) return { url: file?.url, error: null }
    setUploading(true)
    const stored = await upload(file).then(
      (url) => ({ url, error: url ? null : 'لم يُرجع الخادم رابط الملف' }),
      (failure) => ({ url: undefined, error: extractError(failure, fallback) }),
    )
    setUploading(false)
    // If the save is refused, the file is not uploaded a second time.
    if (stored.url) onChange({ name: file.name, url: stored.url })
    return stored
  }
  return { field: { file, onChange }, uploading, store }
}

const pickPhoto = () =>
  pickImage({ quality: 0.85 }, () => platformAlert('إذن مطلوب', 'يرجى السماح بالوصول إلى الصور'))

const DOCUMENT_TYPES = ['application/pdf', 'image/jpeg', 'image/png']

type AttachmentFieldProps = {
  file: Attachment | null
  onChange: (file: Attachment | null) => void
  disabled: boolean
  /** Shows a picture above its name, until it is uploaded. */
  withPreview?: boolean
}

/** One picture or PDF in a form, which uploads it when it is saved. */
export function AttachmentField({ file, onChange, disabled, withPreview }: AttachmentFieldProps) {
  const attach = (picking: Promise<PickedFile | null>, usualType: string) =>
    picking.then(
      (picked) => picked && onChange({ ...picked, mimeType: picked.mimeType ?? usualType }),
      (error) => platformAlert('خطأ', extractError(error)),
    )

  const picked = file && 'uri' in file ? file : undefined
  return file ? (
    <Card padding={0} elevation="none">
      {withPreview && picked?.mimeType.startsWith('image/') ? (
        <Picture
          uri={picked.uri}
          alt={picked.name}
          style={{ height: 160, borderRadius: Colors.radius }}
        />
      ) : null}
      <Row style={{ paddingHorizontal: 12 }}>
        <Icon
          name={picked?.mimeType === 'application/pdf' ? 'file-text' : 'paperclip'}
          size={16}
          color="primary"
        />
        <Text numberOfLines={1} style={{ flex: 1 }}>
          {file.name}
        </Text>
        <IconButton
          icon="x"
          label="إزالة المرفق"
          disabled={disabled}
          onPress={() => onChange(null)}
        />
      </Row>
    </Card>
  ) : (
    <Row>
      <ActionButton
        icon="image"
        label="إرفاق صورة"
        disabled={disabled}
        onPress={() => attach(pickPhoto(), 'image/jpeg')}
      />
      <ActionButton
        icon="file-text"
        label="إرفاق PDF"
        disabled={disabled}
        onPress={() => attach(pickDocument(DOCUMENT_TYPES), 'application/pdf')}
      />
    </Row>
  )
}
