import { apiGet, apiPost } from '../api'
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
    waiting: (theme, { path, body }) => (path === '/theme' ? (body as AppTheme) : theme),
  })

  // The whole theme is replaced, so a change is made to what is stored by now.
  const updateTheme = useWrite(async (changed: (stored: AppTheme) => AppTheme) => {
    await apiPost('/theme', changed(await readTheme()), { queue: false })
  })

  return { theme: data ?? noTheme, ...state, updateTheme }
}
