import { sectionAudienceNote } from '@/lib/sections'
import { HUES } from '../colors'
import { Facts } from '../record-card'

/** Warns an editor if nobody, or only staff, will see the sections of this page key. */
export const SectionAudienceNote = ({ pageKey }: { pageKey: string }) => (
  <Facts facts={[{ icon: 'eye-off', text: sectionAudienceNote(pageKey), color: HUES.darkAmber }]} />
)
