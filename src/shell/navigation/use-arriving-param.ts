import { useLocalSearchParams, useNavigation } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

/**
 * Acts on a route parameter each time it arrives. Screens stay mounted, so it is removed from the
 * route at once. Otherwise the same value could not arrive again.
 */
export function useArrivingParam(name: string, onArrive: (value: string) => void) {
  const value = useLocalSearchParams()[name]
  const navigation = useNavigation()
  const arrive = useEffectEvent(onArrive)
  useEffect(() => {
    if (typeof value !== 'string' || !value) return
    arrive(value)
    navigation.setParams({ [name]: undefined } as never)
  }, [name, value, navigation])
}
