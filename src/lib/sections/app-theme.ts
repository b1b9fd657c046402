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

export function useAppTheme() {
  const { data, ...state } = useRecord({
    key: ['theme'],
    read: async () => (await apiGet<AppTheme | null>('/theme')) ?? noTheme,
    waiting: (theme, { path, body }) => (path === '/theme' ? (body as AppTheme) : theme),
  })

  // It replaces the whole stored theme, so it refuses while that has not been seen.
  const updateTheme = useWrite(async (theme: AppTheme) => {
    if (!data) throw new Error('لم يُحمَّل المظهر المحفوظ بعد. أعد تحميله وراجعه ثم احفظ من جديد.')
    await apiPost('/theme', theme, { queue: false })
  })

  return { theme: data ?? noTheme, ...state, updateTheme }
}
