import { Asset } from 'expo-asset'
import { fontFamilies, fonts } from '@/ui/fonts'

/** The browser fetches a typeface with the first text in it, and holds that text back until then. */
for (const family of Object.values(fontFamilies)) {
  const source = `url("${Asset.fromModule(fonts[family]).uri}")`
  document.fonts.add(new FontFace(family, source, { display: 'block' }))
}

export const useFontsReady = () => true
