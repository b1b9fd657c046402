import { apiGet, apiPost } from '../api'
import { emitDataChanged } from '../data-changes'
import { useReading } from './reading'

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

const readTheme = () => apiGet<AppTheme>('/theme')

export function useAppTheme() {
  const { value: theme, loading, refresh, load, isLoaded, change } = useReading(readTheme, {})

  /** Replaces the whole stored theme, so it refuses while that has not been seen. */
  const updateTheme = async (next: AppTheme) => {
    if (!isLoaded()) {
      await load()
      throw new Error('اكتمل الآن تحميل المظهر المحفوظ. راجعه ثم احفظ من جديد.')
    }
    await apiPost('/theme', next, { queue: false })
    change(next)
    emitDataChanged()
  }

  return { theme, loading, refresh, updateTheme }
}
