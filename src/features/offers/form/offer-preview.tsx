/*
 * Previews the document that is being typed. Pressing the button turns the form's current values
 * into an Offer through draftOffer, and that object opens the sheet. Page then reads the logo,
 * builds the HTML and shows it, while PdfButton exports the same object, so both show the same
 * values.
 */
import { useEffect, useState } from 'react'
import { useFormContext } from 'react-hook-form'
import { type LastKnownSettings, PAGE_WIDTH, readLogo, withFont } from '@/features/documents'
import { HtmlView } from '@/platform/html-view'
import { Button } from '@/ui/button'
import { Icon } from '@/ui/icon'
import { LoadingSpinner } from '@/ui/states/loading-spinner'
import { PageSheet } from '@/ui/sheets/page-sheet'
import type { Offer, OfferType } from '../offer'
import { buildOfferHtml } from '../offer-page'
import { type PrintableOffer, PdfButton } from '../offer-parts'
import { draftOffer, type TypedOffer } from './offer-values'

const TITLE = 'معاينة المستند'

type PreviewButtonProps = { type: OfferType; companySettings: LastKnownSettings }

/** Shows how the document would be printed, as far as it is typed. */
export function PreviewButton({ type, companySettings }: PreviewButtonProps) {
  // getValues reads the form on demand and does not subscribe to it, so typing does not render
  // this button again.
  const { getValues } = useFormContext<TypedOffer>()
  // A snapshot, with null for a closed sheet. It keeps its identity between renders, so the effect
  // in Page does not build the page again each time.
  const [offer, setOffer] = useState<Offer | null>(null)
  return (
    <>
      <Button
        label="معاينة"
        variant="outline"
        size="sm"
        icon={<Icon name="eye" size={15} color="primary" />}
        onPress={() => setOffer(draftOffer(type, getValues()))}
      />
      <PageSheet
        visible={offer !== null}
        onClose={() => setOffer(null)}
        title={TITLE}
        scrolls={false}
        action={offer && <PdfButton label="PDF" offer={offer} companySettings={companySettings} />}
      >
        {offer && <Page offer={offer} companySettings={companySettings} />}
      </PageSheet>
    </>
  )
}

function Page({ offer, companySettings }: PrintableOffer) {
  const [html, setHtml] = useState<string | null>(null)
  useEffect(() => {
    // Belongs to one run of the effect. If the sheet closes or the offer changes while the logo is
    // being read, the late page is dropped instead of replacing a newer one.
    let isWanted = true
    void readLogo(companySettings, 'company_logo_preview_tmp.png')
      .then((logo) => withFont(buildOfferHtml(offer, companySettings, logo)))
      .then((page) => isWanted && setHtml(page))
    return () => void (isWanted = false)
  }, [offer, companySettings])
  return html ? <HtmlView html={html} label={TITLE} pageWidth={PAGE_WIDTH} /> : <LoadingSpinner />
}
