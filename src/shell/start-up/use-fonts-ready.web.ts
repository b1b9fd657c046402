import { Asset } from 'expo-asset'
import { fontFamilies, fonts } from '@/ui/fonts'

// The browser holds a text back until its typeface has come; the built page asks for them early.
for (const family of Object.values(fontFamilies)) {
  const source = `url("${Asset.fromModule(fonts[family]).uri}")`
  document.fonts.add(new FontFace(family, source, { display: 'block' }))
}

export const useFontsReady = () => true
