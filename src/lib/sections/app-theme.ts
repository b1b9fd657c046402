import { apiGet, apiPost } from '../api'
import { type OwnChange, applyChange } from '../own-changes'
import { useRecord, useWrite } from '../records'

/** The stored look of the app. Only its editor reads it: every screen draws with the palette. */
export type AppTheme = {
  primary_color?: string
  secondary_color?: string
  accent_color?: string
  border_radius?: number
  card_style?: 'flat' | 'elevated' | 'outlined'
  button_style?: 'rounded' | 'square' | 'pill'
  font_size_preset?: 'compact' | 'normal' | 'large'
  section_spacing?: 'compact' | 'normal' | 'spacious'
}

const noTheme: AppTheme = {}

const readTheme = async () => (await apiGet<AppTheme | null>('/theme')) ?? noTheme

export function useAppTheme() {
  const { data, ...state } = useRecord({
    key: ['theme'],
    read: readTheme,
    applyWrite: (theme, { path, body }) => (path === '/theme' ? (body as AppTheme) : theme),
  })

  // `POST /theme` replaces the whole theme, so a change is applied to what is stored now.
  const updateTheme = useWrite(async (change: OwnChange<AppTheme>) => {
    await apiPost('/theme', applyChange(change, await readTheme()), { queue: false })
  })

  return { theme: data ?? noTheme, ...state, updateTheme }
}
