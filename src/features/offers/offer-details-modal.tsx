/*
 * Shows one document in full in a sheet. The offer that is passed in is also what opens the sheet,
 * so there is no separate open flag to keep in step. Details lists the dates, items, sums and
 * notes, and ExportButtons offers the PDF and sharing. Amounts come from lineTotal and sumRows, as
 * on the printed page, so the screen and the print follow the same calculation.
 */
import type { LastKnownSettings } from '@/features/documents'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { Waiting } from '@/lib/records'
import { Button } from '@/ui/button'
import { Card } from '@/ui/card'
import { HUES } from '@/ui/colors'
import { DetailRows } from '@/ui/detail-row'
import { Icon } from '@/ui/icon'
import { Column, Row, SideBySide } from '@/ui/layout'
import { NotesCard } from '@/ui/notes-card'
import { PageSheet } from '@/ui/sheets/page-sheet'
import { WaitingBadge } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { itemsOf, lineTotal, type Offer } from './offer'
import { fmtPdfDate } from './offer-page'
import { OfferBadges, OfferNumber, type PrintableOffer, PdfButton, useSharing } from './offer-parts'
import { formatDollars, sumRows } from './offer-sums'

type OfferDetailsModalProps = {
  /** The sheet is open while there is an offer. */
  offer: Waiting<Offer> | undefined
  companySettings: LastKnownSettings
  /**
   * The parent must clear its offer here, because the sheet stays visible as long as it gets one.
   */
  onClose: () => void
}

/**
 * The sheet is rendered while closed too, so the title and footer must cope with a missing offer.
 * A document without a number has no footer, and so cannot be exported or shared from here.
 */
export const OfferDetailsModal = ({ offer, companySettings, onClose }: OfferDetailsModalProps) => (
  <PageSheet
    visible={!!offer}
    onClose={onClose}
    title={offer?.type === 'invoice' ? 'تفاصيل الفاتورة' : 'تفاصيل عرض السعر'}
    footer={
      offer?.offer_number ? <ExportButtons offer={offer} companySettings={companySettings} /> : null
    }
  >
    {offer ? <Details offer={offer} /> : null}
  </PageSheet>
)

/**
 * A component of its own because useSharing needs a document and a hook cannot be called
 * conditionally. It is mounted once there is a numbered offer.
 */
function ExportButtons(document: PrintableOffer) {
  const sharing = useSharing(document)
  return (
    <SideBySide>
      <PdfButton {...document} size="md" />
      <Button
        label="مشاركة"
        icon={<Icon name="share-2" size={15} color="primaryForeground" />}
        loading={sharing.running}
        onPress={() => void sharing.run()}
      />
    </SideBySide>
  )
}

/**
 * An absent date becomes an empty string in fmtPdfDate, so one list of rows serves every type,
 * although newOffer gives an invoice no valid_until and the others no due_date.
 */
function Details({ offer }: { offer: Waiting<Offer> }) {
  // With no items the whole card is left out, title included. Each amount is worked out by
  // lineTotal instead of being taken from the item's stored total. The index can serve as the key
  // because these rows are only displayed and hold no state.
  const items = itemsOf(offer)
  return (
    <>
      <Card>
        <OfferNumber offer={offer} size={20} />
        <Row wrap>
          <OfferBadges offer={offer} />
          {offer.waiting ? <WaitingBadge /> : null}
        </Row>
      </Card>
      <Card>
        <DetailRows
          rows={[
            { label: 'العميل', value: offer.client_name },
            { label: 'تاريخ الإصدار', value: fmtPdfDate(offer.created_at) },
            { label: 'صالح حتى', value: fmtPdfDate(offer.valid_until) },
            { label: 'تاريخ الاستحقاق', value: fmtPdfDate(offer.due_date) },
          ]}
        />
      </Card>
      {items.length > 0 ? (
        <TitledCard title="البنود">
          {items.map((item, index) => (
            <Row key={index} gap={12}>
              <Column grow>
                <Text>{withNumbersInOrder(item.description || '—')}</Text>
              </Column>
              <Text weight="semibold" color={HUES.green}>
                {formatDollars(lineTotal(item))}
              </Text>
            </Row>
          ))}
        </TitledCard>
      ) : null}
      <Card>
        <DetailRows rows={sumRows(offer, { vat: 'ضريبة', total: 'الإجمالي' })} />
      </Card>
      <NotesCard notes={offer.notes} />
    </>
  )
}
