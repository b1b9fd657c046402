/*
 * Lists the files of a contract and lets people open, upload and delete them as far as their
 * rights go. The role decides the type stored with an upload, and that type selects the wording of
 * the buttons. Both buttons feed the same `upload` function, which waits for the picker, sends the
 * file and then reports the outcome. Photos are renamed on the way, while documents are passed on
 * as they were picked.
 */
import { ActivityIndicator } from 'react-native'
import { extractError } from '@/lib/errors'
import { openWebAddress } from '@/lib/web-addresses'
import { pickDocument, type PickedFile, pickImage } from '@/platform/pickers'
import { ActionButton } from '@/ui/action-button'
import { Colors } from '@/ui/colors'
import { platformAlert, platformConfirm, reportFailure } from '@/ui/sheets/dialogs'
import { FailureLine } from '@/ui/states/failure-line'
import { formatDate } from '@/ui/format'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import type { Contract } from '../contract'
import { fileTypeOf } from '../contract-rules'
import { type ContractFile, useContractFiles } from '../use-contract-files'
import { useContractRights } from '../use-contract-rights'

const DOCUMENT_TYPES = [
  'application/pdf',
  'application/msword',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
]

/**
 * Keyed by the two values that `fileTypeOf` can return; a new type there needs its words here.
 */
const UPLOAD_WORDS = {
  uploaded_by_admin: {
    document: 'رفع مستند (PDF / Word)',
    photo: 'رفع صورة (JPG / PNG)',
    documentStored: 'تم رفع الملف بنجاح',
  },
  signed_by_client: {
    document: 'رفع النسخة الموقعة (PDF / Word)',
    photo: 'رفع النسخة الموقعة (صورة)',
    documentStored: 'تم رفع النسخة الموقعة وإرسالها للإدارة',
  },
}

async function pickPhoto(): Promise<PickedFile | null> {
  const photo = await pickImage({ quality: 0.8 }, () =>
    platformAlert('تنبيه', 'يرجى السماح بالوصول إلى الصور'),
  )
  // Null means that there is no photo to upload, and `upload` then stops without a message.
  if (!photo) return null
  // Takes what follows the last dot, in lower case: 'Scan.PNG' gives 'png'. A name without an
  // ending, such as 'photo', falls back to 'jpg'.
  const extension = /\.(\w+)$/.exec(photo.name)?.[1]?.toLowerCase() ?? 'jpg'
  const mimeType = extension === 'png' ? 'image/png' : 'image/jpeg'
  // The spread comes first, so that the new name and type replace those from the picker. The name
  // is built from the current time in milliseconds.
  return { ...photo, name: `image_${Date.now()}.${extension}`, mimeType }
}

function download({ download_url }: ContractFile) {
  if (!download_url) {
    return platformAlert('غير متاح', 'رابط التحميل غير متاح، يرجى المحاولة مرة أخرى')
  }
  // Opening is not awaited, so a rejection has to be caught here to reach the person as a message.
  openWebAddress(download_url).catch(() => platformAlert('خطأ', 'تعذّر فتح الرابط'))
}

export function FilesCard({ contract }: { contract: Contract }) {
  const files = useContractFiles(contract.id)
  const { role, canMutate, mayUploadTo } = useContractRights()
  const fileType = fileTypeOf(role)
  const words = UPLOAD_WORDS[fileType]

  // Receives a picker that is already running, because the button starts it in the press itself;
  // only its result is awaited here.
  const upload = async (picking: Promise<PickedFile | null>, stored: string) => {
    // A failed pick ends in an alert. `platformAlert` must return nothing for this to work: the
    // test below then stops for a failure just as it does for null.
    const file = await picking.catch((failure) => platformAlert('خطأ', extractError(failure)))
    // The success message depends on what `reportFailure` resolves to, so a failed upload must
    // give a falsy result there.
    if (file && (await reportFailure(files.uploadContractFile(file, fileType)))) {
      platformAlert('تم', stored)
    }
  }
  // The deletion is only started from the callback of the confirmation, never by the press on the
  // row itself.
  const remove = ({ id, file_name }: ContractFile) =>
    platformConfirm('حذف الملف', `هل أنت متأكد من حذف "${file_name}"؟`, () =>
      reportFailure(files.deleteContractFile(id)),
    )

  // The text for no files needs a loaded list of length 0; while `data` is undefined the
  // comparison is false, so loading isn't mistaken for empty. During an upload the spinner
  // replaces both buttons, which keeps a second one from being started here.
  return (
    <TitledCard
      title="ملفات العقد"
      action={files.loading ? <ActivityIndicator color={Colors.light.primary} /> : null}
    >
      <FailureLine text={files.error && 'فشل تحميل ملفات العقد'} onRetry={files.refresh} />
      {files.data?.length === 0 ? (
        <Text color="mutedForeground">لا توجد ملفات مرفوعة بعد</Text>
      ) : null}
      {files.data?.map((file) => (
        <FileRow key={file.id} file={file} onDelete={canMutate ? () => remove(file) : undefined} />
      ))}
      {files.uploading ? (
        <LoadingSpinner size="small" fullScreen={false} message="جار رفع الملف..." />
      ) : mayUploadTo(contract.status) ? (
        <>
          <ActionButton
            icon="file-text"
            label={words.document}
            onPress={() => upload(pickDocument(DOCUMENT_TYPES), words.documentStored)}
          />
          <ActionButton
            icon="image"
            label={words.photo}
            onPress={() => upload(pickPhoto(), 'تم رفع الصورة بنجاح')}
          />
        </>
      ) : null}
    </TitledCard>
  )
}

/**
 * Leaving out `onDelete` removes the delete button, which is how the card withholds it from people
 * who can't change contracts. Opening the file is offered in either case.
 */
function FileRow({ file, onDelete }: { file: ContractFile; onDelete?: () => void }) {
  const { file_name, file_type, created_at } = file
  return (
    <Row gap={16}>
      <Column grow gap={0}>
        <Text weight="semibold" numberOfLines={1}>
          {file_name}
        </Text>
        <Text size={12} color="mutedForeground">
          {`${file_type === 'signed_by_client' ? 'نسخة موقعة' : 'ملف العقد'} • ${formatDate(created_at)}`}
        </Text>
      </Column>
      <IconButton
        icon="download"
        color="primary"
        label={`فتح ${file_name}`}
        onPress={() => download(file)}
      />
      {onDelete ? (
        <IconButton
          icon="trash-2"
          color="destructive"
          label={`حذف ${file_name}`}
          onPress={onDelete}
        />
      ) : null}
    </Row>
  )
}
