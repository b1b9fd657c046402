// Import only types here: the local server loads this file with the status tables.
import type { ViewStyle } from 'react-native'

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

/** The colours that tell states, kinds and figures apart. */
export const HUES = {
  green: '#16a34a',
  brightGreen: '#22c55e',
  darkGreen: '#15803d',
  forest: '#166534',
  emerald: '#059669',
  darkEmerald: '#047857',
  lime: '#65a30d',
  teal: '#0f766e',
  cyan: '#0891b2',
  darkCyan: '#0e7490',
  sky: '#0284c7',
  darkSky: '#0369a1',
  azure: '#2563eb',
  brightBlue: '#3b82f6',
  blue: '#1d4ed8',
  navy: '#1e40af',
  violet: '#7c3aed',
  darkViolet: '#6d28d9',
  purple: '#9333ea',
  pink: '#db2777',
  darkPink: '#be185d',
  rose: '#be123c',
  red: '#dc2626',
  brightRed: '#ef4444',
  darkRed: '#b91c1c',
  orange: '#ea580c',
  brightOrange: '#f97316',
  darkOrange: '#c2410c',
  amber: '#d97706',
  brightAmber: '#f59e0b',
  darkAmber: '#b45309',
  brown: '#92400e',
  darkBrown: '#7c2d12',
  yellow: '#ca8a04',
  darkYellow: '#a16207',
  gold: '#b8860b',
  grey: '#6b7280',
  slate: '#64748b',
  paleSlate: '#94a3b8',
  darkSlate: '#475569',
  paleGreen: '#f0fdf4',
  paleAmber: '#fffbeb',
  paleYellow: '#fefce8',
  paleRose: '#fff1f2',
  paleViolet: '#f5f3ff',
  white: '#ffffff',
}

/** For small secondary words: `mutedForeground` is too pale to be read outdoors, most of all on a tint. */
export const QUIET_INK = '#5a6a5a'

const DONUT_COLORS = [
  HUES.blue,
  HUES.green,
  HUES.red,
  HUES.amber,
  HUES.violet,
  HUES.cyan,
  HUES.rose,
  HUES.lime,
  HUES.orange,
  HUES.darkViolet,
  HUES.sky,
  HUES.darkGreen,
  HUES.darkRed,
  HUES.darkYellow,
  HUES.purple,
  HUES.darkCyan,
  HUES.forest,
  HUES.brown,
  HUES.darkOrange,
  '#4f46e5',
]

/** The colour of a donut's slice by its index. After the last colour, they repeat. */
export const donutColor = (index: number) => DONUT_COLORS[index % DONUT_COLORS.length]!

/** A #rrggbb colour, faint enough for a background. */
export const tintOf = (color: string) => `${color}15`

/** Android draws elevation; the browser wants the same shadow written as CSS. */
const shadow = (offset: number, blur: number, opacity: number, elevation: number): ViewStyle =>
  process.env.EXPO_OS === 'web'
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

/** The same palette in light and dark mode. */
export const useColors = () => palette

/** Looks up a colour of the palette by its name. Any other colour is returned as it is. */
export const colorOf = (color: ColorName | (string & {})) =>
  color in light ? light[color as ColorName] : color
