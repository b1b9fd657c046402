import Cairo_400Regular from '@expo-google-fonts/cairo/400Regular/Cairo_400Regular.ttf'
import Cairo_600SemiBold from '@expo-google-fonts/cairo/600SemiBold/Cairo_600SemiBold.ttf'
import Cairo_700Bold from '@expo-google-fonts/cairo/700Bold/Cairo_700Bold.ttf'
import Feather from '@expo/vector-icons/Feather'

/** What the app loads before it draws its first screen. */
export const fonts = { Cairo_400Regular, Cairo_600SemiBold, Cairo_700Bold, ...Feather.font }

/** Each weight is a font family of its own: Android can't derive one from another. */
export const fontFamilies = {
  regular: 'Cairo_400Regular',
  semibold: 'Cairo_600SemiBold',
  bold: 'Cairo_700Bold',
} as const

export type FontWeight = keyof typeof fontFamilies
