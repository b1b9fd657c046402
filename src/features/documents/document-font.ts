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

/** The page with the app's own font inside it; as it is when that can't be read. */
export async function withFont(page: string) {
  const faces = await Promise.all(FACES.map(fontFace)).catch(() => [])
  return page.replace('<style>', `<style>${faces.join('\n')}`)
}
