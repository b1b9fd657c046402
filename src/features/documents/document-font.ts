import { readAssetAsBase64 } from '@/platform/files'
import { fonts } from '@/ui/fonts'

const FACES = [
  [400, fonts.Cairo_400Regular],
  [600, fonts.Cairo_600SemiBold],
  [700, fonts.Cairo_700Bold],
] as const

async function fontFace([weight, font]: (typeof FACES)[number]) {
  const source = `url(data:font/ttf;base64,${await readAssetAsBase64(font)})`
  return `@font-face { font-family: Cairo; font-weight: ${weight}; src: ${source} }`
}

/** Adds the app's font to the page. If the font can't be read, the page stays as it is. */
export async function withFont(page: string) {
  const faces = await Promise.all(FACES.map(fontFace)).catch(() => [])
  return page.replace('<style>', `<style>${faces.join('\n')}`)
}
