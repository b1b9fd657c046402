import { Stack } from 'expo-router'

export function SectionsLayout() {
  return <Stack screenOptions={{ headerShown: false }} />
}
