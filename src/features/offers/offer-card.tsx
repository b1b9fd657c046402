/*
 * Shows one offer, invoice or receipt as a card in a list, with its actions beneath. The card
 * holds no record state: opening, status changes, templates and archiving go to the parent through
 * callbacks, and the result comes back as a new offer. OfferCard hands all its props on to
 * Actions, which asks nextStatuses for the possible steps and useSharing for the share action.
 */
import { StyleSheet } from 'react-native'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import { isOnServer, type Waiting } from '@/lib/records'
import { ActionButton } from '@/ui/action-button'
import { Badge } from '@/ui/badge'
import type { ColorName } from '@/ui/colors'
import { formatDate } from '@/ui/format'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { RecordCard } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { nextStatuses, type Offer, offerKindWord } from './offer'
import { OfferBadges, OfferNumber, type PrintableOffer, PdfButton, useSharing } from './offer-parts'
import { amountDueText } from './offer-sums'

/**
 * A status that is not listed gives undefined, which leaves the colour to ActionButton.
 */
const STATUS_INKS: Record<string, ColorName> = { cancelled: 'danger', paid: 'success' }

type OfferCardProps = PrintableOffer & {
  /**
   * Narrows the offer of PrintableOffer to one that may still be waiting to be sent. The card
   * needs that for its waiting mark and for isOnServer.
   */
  offer: Waiting<Offer>
  /**
   * Without it the status steps, the template button and the archive button disappear, while
   * viewing, sharing and the PDF remain.
   */
  canMutate: boolean
  /**
   * Disables the status buttons while a change is under way, so a second step is not started from
   * the old status. The other actions stay usable.
   */
  isChanging: boolean
  onOpen: () => void
  onStatusChange: (status: string) => void
  onSaveAsTemplate: () => void
  onArchive: () => void
}

export function OfferCard(card: OfferCardProps) {
  const { offer, onOpen } = card
  // The label prefers the number to the client's name: an invoice INV-007 for a named client is
  // announced by its number. A record with neither has just its kind word.
  const { type, status, offer_number, client_name, notes, waiting } = offer
  return (
    <RecordCard
      label={`${offerKindWord(type)} ${offer_number ?? client_name ?? ''}`}
      waiting={waiting}
      badges={
        <>
          <OfferBadges offer={offer} />
          {type === 'invoice' && status === 'paid' ? (
            <Badge size="sm" variant="success" label="✓ في المبيعات" />
          ) : null}
        </>
      }
      // Until the server has given it a number, a document can only be viewed.
      aside={isOnServer(offer) ? null : <DetailsButton onPress={onOpen} />}
      footer={<Actions {...card} />}
      onPress={onOpen}
    >
      <Row style={styles.summary}>
        <Column grow gap={0}>
          <OfferNumber offer={offer} size={15} />
          <Text color={client_name ? 'foreground' : 'mutedForeground'}>
            {client_name || '— بدون عميل'}
          </Text>
        </Column>
        <Column gap={0} style={styles.amount}>
          <Text weight="bold" size={16} color="primary">
            {amountDueText(offer)}
          </Text>
          <Text size={12} color="mutedForeground">
            {formatDate(offer.created_at)}
          </Text>
        </Column>
      </Row>
      {notes ? (
        <Text size={12} color="mutedForeground" numberOfLines={2}>
          {withNumbersInOrder(notes)}
        </Text>
      ) : null}
    </RecordCard>
  )
}

/**
 * Shared by the card's side and its row of actions, so both look the same and open the same
 * details.
 */
const DetailsButton = ({ onPress }: { onPress: () => void }) => (
  <IconButton icon="eye" size={18} label="التفاصيل" onPress={onPress} />
)

/**
 * The key on PdfButton ties its state to one document. If a list reuses this card for another
 * offer, the button starts afresh instead of keeping the state of the previous one.
 */
function Actions({ offer, companySettings, canMutate, ...card }: OfferCardProps) {
  // An empty list covers both a reader who may not change anything and a document with no further
  // step; the second row is then left out, with its gap.
  const steps = canMutate ? nextStatuses(offer) : []
  // Called whether or not sharing is possible, since hooks must run in the same order on every
  // render. Its running flag blocks a second share until the first has ended.
  const sharing = useSharing({ offer, companySettings })
  return (
    <>
      <Row gap={16} wrap>
        <DetailsButton onPress={card.onOpen} />
        <IconButton
          icon="share-2"
          size={18}
          label="مشاركة"
          disabled={sharing.running}
          onPress={() => void sharing.run()}
        />
        <PdfButton key={offer.id} offer={offer} companySettings={companySettings} />
        {canMutate ? (
          <>
            <IconButton icon="copy" size={18} label="حفظ كقالب" onPress={card.onSaveAsTemplate} />
            <IconButton
              icon="archive"
              size={18}
              color="danger"
              label="أرشفة"
              onPress={card.onArchive}
            />
          </>
        ) : null}
      </Row>
      {steps.length > 0 ? (
        <Row gap={6} wrap>
          {steps.map((step) => (
            <ActionButton
              key={step.status}
              label={step.label}
              color={STATUS_INKS[step.status]}
              disabled={card.isChanging}
              onPress={() => card.onStatusChange(step.status)}
            />
          ))}
        </Row>
      ) : null}
    </>
  )
}

/**
 * The summary aligns to the top, so the amount stays level with the document's number when a long
 * client name wraps.
 */
const styles = StyleSheet.create({
  summary: { alignItems: 'flex-start' },
  amount: { alignItems: 'flex-end' },
})
