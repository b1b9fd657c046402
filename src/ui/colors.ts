import { Platform, type ViewStyle } from 'react-native'

const light = {
  text: '#1a2e1a',
  tint: '#2d6a2d',
  background: '#ffffff',
  foreground: '#1a2e1a',
  card: '#f8faf8',
  cardForeground: '#1a2e1a',
  primary: '#2d6a2d',
  primaryForeground: '#ffffff',
  primaryLight: '#e8f5e8',
  primaryMid: '#4a8f4a',
  secondary: '#f5f0e8',
  secondaryForeground: '#3d3020',
  muted: '#f0f4f0',
  mutedForeground: '#6b7c6b',
  accent: '#b8860b',
  accentForeground: '#ffffff',
  accentLight: '#fdf8e8',
  destructive: '#c0392b',
  destructiveForeground: '#ffffff',
  border: '#d8e8d8',
  input: '#e0ebe0',
  success: '#27ae60',
  successLight: '#e8f8ee',
  warning: '#e67e22',
  warningLight: '#fef3e2',
  info: '#2980b9',
  infoLight: '#e8f4fd',
  danger: '#c0392b',
  dangerLight: '#fdecea',
  surface1: '#ffffff',
  surface2: '#f8faf8',
  surface3: '#f0f5f0',
  overlay: 'rgba(26, 46, 26, 0.5)',
  headerBackground: '#2d6a2d',
  headerForeground: '#ffffff',
}

export type ColorName = keyof typeof light

/** Android draws elevation; the browser wants the same shadow written as CSS. */
const shadow = (offset: number, blur: number, opacity: number, elevation: number): ViewStyle =>
  Platform.OS === 'web'
    ? { boxShadow: `0px ${offset}px ${blur}px rgba(26, 46, 26, ${opacity})` }
    : {
        shadowColor: light.text,
        shadowOffset: { width: 0, height: offset },
        shadowRadius: blur,
        shadowOpacity: opacity,
        elevation,
      }

export const Colors = {
  light,
  radius: 10,
  shadow: { sm: shadow(1, 4, 0.08, 2), md: shadow(2, 8, 0.12, 4) },
}

const palette = { ...light, radius: Colors.radius }

/** The one palette, whatever the device's colour scheme. */
export const useColors = () => palette

/** Components take a colour by its name in the palette, or any colour as it stands. */
export const colorOf = (color: ColorName | (string & {})) =>
  color in light ? light[color as ColorName] : color
