import { Asset } from 'expo-asset'
import { fontFamilies, fonts } from '@/ui/fonts'

// The browser hides texts until their typefaces are loaded, so `scripts/build-app.mjs` preloads these.
for (const family of Object.values(fontFamilies)) {
  const source = `url("${Asset.fromModule(fonts[family]).uri}")`
  document.fonts.add(new FontFace(family, source, { display: 'block' }))
}

export const useFontsReady = () => true
