/*
 * Renders a document's badges and number, and offers two ways to pass it on: as a PDF and as
 * shared text. Both take an offer together with the company settings and run through useSingleRun,
 * whose running flag also disables the PDF button and swaps its label and icon. The export
 * receives the offer as handed in, while sharing reads the row again and builds its text from that
 * answer.
 */
import type { LastKnownSettings } from '@/features/documents'
import { extractError } from '@/lib/errors'
import { labelOf } from '@/lib/labels'
import { readRowNow } from '@/lib/records'
import { shareText } from '@/platform/share'
import { Badge } from '@/ui/badge'
import { Button, type ButtonProps } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { platformAlert } from '@/ui/sheets/dialogs'
import { Icon } from '@/ui/icon'
import { StatusBadge } from '@/ui/status-badge'
import { Text } from '@/ui/text'
import { useSingleRun } from '@/ui/use-single-run'
import { type Offer, OFFER_STATUS_LABELS, OFFER_STATUSES, offerKindWord } from './offer'
import { exportOfferPDF } from './offer-page'
import { amountDueText } from './offer-sums'
import { offerKind } from './use-offers'

export type PrintableOffer = { offer: Offer; companySettings: LastKnownSettings }

export const OfferBadges = ({ offer: { type, status } }: { offer: Offer }) => (
  <>
    <Badge
      size="sm"
      label={offerKindWord(type)}
      color={type === 'invoice' ? HUES.azure : HUES.green}
    />
    <StatusBadge of={OFFER_STATUSES} status={status} />
  </>
)

/**
 * A document that has no number yet renders nothing here, instead of a bare "#".
 */
export const OfferNumber = ({ offer, size }: { offer: Offer; size: number }) =>
  offer.offer_number ? (
    <Text weight="bold" size={size} color={HUES.green}>
      {`# ${offer.offer_number}`}
    </Text>
  ) : null

type PdfButtonProps = PrintableOffer & Partial<Pick<ButtonProps, 'label' | 'size' | 'style'>>

export function PdfButton({
  offer,
  companySettings,
  label = 'تنزيل PDF',
  size = 'sm',
  style,
}: PdfButtonProps) {
  const { run, running } = useSingleRun(() => exportOfferPDF(offer, companySettings))
  return (
    <Button
      variant="outline"
      size={size}
      style={style}
      label={running ? 'جاري...' : label}
      icon={<Icon name={running ? 'loader' : 'download'} size={15} color="primary" />}
      disabled={running}
      onPress={() => void run()}
    />
  )
}

/** Reads the document again, so that the text has its current state, as a printed one has. */
async function shareOffer({ offer: shown, companySettings }: PrintableOffer) {
  // The text below is built from this fresh row; `shown` just tells which one to read. A missing
  // number or company name is filtered out of the title together with its dash.
  const offer = await readRowNow(offerKind, shown)
  const { copied } = await shareText({
    title: [offer.offer_number, companySettings?.company_name_ar].filter(Boolean).join(' - '),
    message: [
      `${offerKindWord(offer.type)} رقم ${offer.offer_number}`,
      `الإجمالي: ${amountDueText(offer)}`,
      `الحالة: ${labelOf(OFFER_STATUS_LABELS, offer.status)}`,
    ].join('\n'),
  })
  // The alert appears when the text was copied; with any other outcome the function ends without a
  // message.
  if (copied) platformAlert('تم', 'تم نسخ النص')
}

/**
 * The catch covers the new read as well as the sharing, so a failure of either ends in one alert.
 */
export const useSharing = (document: PrintableOffer) =>
  useSingleRun(() =>
    shareOffer(document).catch((failure) => platformAlert('خطأ', extractError(failure))),
  )
