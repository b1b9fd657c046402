/*
 * Chooses the block for a section's type and hands it a title and content that are ready to use.
 * Blocks get the stored content only through `storedFields`, so its form is dealt with before they
 * draw.
 */
import type { ComponentType } from 'react'
import { withNumbersInOrder } from '@/lib/text/left-to-right'
import type { ContentSection, SectionType } from '@/lib/sections'
import { AnnouncementSection } from './announcement-section'
import { CompanyInfoSection } from './company-info-section'
import { ContactInfoSection } from './contact-info-section'
import { FAQSection } from './faq-section'
import { FarmShowcaseSection } from './farm-showcase-section'
import { GallerySection } from './gallery-section'
import { InfoBlockSection } from './info-block-section'
import { KpiCardsSection } from './kpi-cards-section'
import { NoticeSection } from './notice-section'
import { PromoBannerSection } from './promo-banner-section'
import { QuickActionsSection } from './quick-actions-section'
import { RichTextSection } from './rich-text-section'
import { StatsRowSection } from './stats-row-section'
import { type BlockProps, storedFields } from './stored-fields'
import { TeamCardSection } from './team-card-section'

/**
 * The `Record` type makes it a compile error to add a `SectionType` without its block.
 */
const blocks: Record<SectionType, ComponentType<BlockProps>> = {
  announcement: AnnouncementSection,
  info_block: InfoBlockSection,
  notice: NoticeSection,
  promo_banner: PromoBannerSection,
  rich_text: RichTextSection,
  faq: FAQSection,
  stats_row: StatsRowSection,
  gallery: GallerySection,
  quick_actions: QuickActionsSection,
  kpi_cards: KpiCardsSection,
  farm_showcase: FarmShowcaseSection,
  company_info: CompanyInfoSection,
  contact_info: ContactInfoSection,
  team_card: TeamCardSection,
}

/**
 * Accepts own keys only: `'constructor' in blocks` is true by inheritance, and would let `Object`
 * be drawn as a block.
 */
const isKnown = (type: string): type is SectionType => Object.hasOwn(blocks, type)

/** Draws a content section by its type. Hidden ones and those of an unknown type are left out. */
export function SectionRenderer({ section }: { section: ContentSection }) {
  if (!section.is_visible || !isKnown(section.type)) return null
  const Block = blocks[section.type]
  // Only the title has its numbers put in order here. For texts in the content, a block has to ask
  // for `shownText` instead of `text`.
  return <Block title={withNumbersInOrder(section.title)} content={storedFields(section.content)} />
}
