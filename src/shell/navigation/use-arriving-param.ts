import { useLocalSearchParams, useNavigation } from 'expo-router'
import { useEffect, useEffectEvent } from 'react'

/**
 * Acts on a route parameter each time it arrives. Screens stay mounted, so it is taken off the route
 * at once: the same value can then arrive again.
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
