/*
 * Opens the portal's farm pages; the name travels with the id as a route parameter.
 */
import { router } from 'expo-router'

export const openFarms = () => router.push('/(app)/investor-farms')

export const openFarm = ({ id, name }: { id: string; name: string }) =>
  router.push({ pathname: '/(app)/investor-farm-detail', params: { farmId: id, farmName: name } })
