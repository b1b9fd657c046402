/*
 * A stack without headers, whose screens take their background colour from useColors.
 */
import { Stack } from 'expo-router'
import { useColors } from '@/ui/colors'

export function SectionsLayout() {
  const { background } = useColors()
  return (
    <Stack screenOptions={{ headerShown: false, contentStyle: { backgroundColor: background } }} />
  )
}
