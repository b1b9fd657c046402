import { undrawnNote } from '@/lib/sections'
import { HUES } from '../colors'
import { Facts } from '../record-card'

/** Warns an editor when nobody, or not everybody, will see the sections of this page key. */
export const UndrawnLine = ({ pageKey }: { pageKey: string }) => (
  <Facts facts={[{ icon: 'eye-off', text: undrawnNote(pageKey), color: HUES.darkAmber }]} />
)
