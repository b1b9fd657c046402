/*
 * Offers the kinds of upload as cards and hands the tapped entry of UPLOADS to `onChoose`. An
 * entry carries its own `pick` function and failure text, so the receiver can run it without
 * asking which kind it is. Both pickers answer with the same three fields, and fill in a name and
 * type where the platform gives none.
 */
import { StyleSheet } from 'react-native'
import { pickDocument, type PickedFile, pickImage } from '@/platform/pickers'
import { Card } from '@/ui/card'
import { platformAlert } from '@/ui/sheets/dialogs'
import { Icon, type IconName } from '@/ui/icon'
import { Row } from '@/ui/layout'
import { Text } from '@/ui/text'

const DOCUMENT_TYPES = [
  'application/pdf',
  'application/msword',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/vnd.ms-excel',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
]

/**
 * Matches only the last ending: "a.tar.gz" gives ".gz". In nameOf, the original "IMG_1.HEIC" with
 * the copy "x.jpg" becomes "IMG_1.jpg"; if the copy has no ending, the original keeps its own.
 */
const EXTENSION = /\.\w+$/

/** The picture's original name, with the ending of the copy that the phone made. */
const nameOf = ({ name, originalName }: PickedFile) =>
  originalName ? originalName.replace(EXTENSION, (own) => EXTENSION.exec(name)?.[0] ?? own) : name

async function pickPicture() {
  const file = await pickImage({ quality: 0.85 }, () =>
    platformAlert('إذن مطلوب', 'يرجى السماح بالوصول إلى مكتبة الصور'),
  )
  // A falsy `file` is returned as it is, so callers must check for it. An empty name is replaced
  // too, because of `||`, while only a null or undefined type gets the default.
  return (
    file && {
      uri: file.uri,
      name: nameOf(file) || `image_${Date.now()}.jpg`,
      mimeType: file.mimeType ?? 'image/jpeg',
    }
  )
}

async function pickFile() {
  const file = await pickDocument(DOCUMENT_TYPES)
  return (
    file && {
      uri: file.uri,
      name: file.name || `file_${Date.now()}.pdf`,
      mimeType: file.mimeType ?? 'application/pdf',
    }
  )
}

export type Upload = {
  icon: IconName
  label: string
  hint: string
  /**
   * Typed after pickFile, so another picker fits only if it takes no required arguments and
   * resolves to the same shape.
   */
  pick: typeof pickFile
  failure: string
}

/**
 * The labels must differ from each other, since UploadMenu uses them as React keys.
 */
const UPLOADS: Upload[] = [
  {
    icon: 'image',
    label: 'رفع صورة',
    hint: 'JPG, PNG, WEBP, GIF, SVG',
    pick: pickPicture,
    failure: 'فشل رفع الصورة',
  },
  {
    icon: 'file-text',
    label: 'رفع ملف',
    hint: 'PDF, Word, Excel',
    pick: pickFile,
    failure: 'فشل رفع الملف',
  },
]

export const UploadMenu = ({ onChoose }: { onChoose: (upload: Upload) => void }) => (
  <Row style={styles.menu}>
    {UPLOADS.map((upload) => (
      <Card
        key={upload.label}
        padding={8}
        accessibilityLabel={upload.label}
        onPress={() => onChoose(upload)}
        style={styles.choice}
      >
        <Icon name={upload.icon} color="primary" />
        <Text weight="bold">{upload.label}</Text>
        <Text size={11} color="mutedForeground">
          {upload.hint}
        </Text>
      </Card>
    ))}
  </Row>
)

const styles = StyleSheet.create({
  menu: { alignItems: 'stretch', padding: 12, paddingBottom: 0 },
  choice: { flex: 1, alignItems: 'center' },
})
