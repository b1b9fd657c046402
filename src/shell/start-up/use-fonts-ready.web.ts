import { Asset } from 'expo-asset'
import { fontFamilies, fonts } from '@/ui/fonts'

// The browser hides a text until its typeface is loaded, so the built page loads them early.
for (const family of Object.values(fontFamilies)) {
  const source = `url("${Asset.fromModule(fonts[family]).uri}")`
  document.fonts.add(new FontFace(family, source, { display: 'block' }))
}

export const useFontsReady = () => true
