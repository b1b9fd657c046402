import { Image, type ImageProps } from 'expo-image'
import { type ReactNode, useEffect, useState } from 'react'
import { View } from 'react-native'
import { subscribeToDataChanges } from '@/lib/async/data-changes'
import { useInView } from '@/lib/records/in-view'
import { wholeAddress } from '@/lib/web-addresses'

const WAIT_MS = 20_000

type PictureProps = Omit<ImageProps, 'source' | 'onError'> & {
  uri: string
  /** Shown while the picture can't be loaded. Without it, its space stays empty. */
  fallback?: ReactNode
}

/**
 * A picture from a server. If it fails to load, it is tried again: as soon as the connection
 * returns or something was saved, otherwise after 20 seconds.
 */
export const Picture = (props: PictureProps) => <OnePicture key={props.uri} {...props} />

function OnePicture({ uri, fallback, ...image }: PictureProps) {
  const [isWaiting, setWaiting] = useState(false)
  const inView = useInView()

  useEffect(() => {
    if (!isWaiting || !inView) return
    const askAgain = () => setWaiting(false)
    const timer = setTimeout(askAgain, WAIT_MS)
    const stopListening = subscribeToDataChanges(askAgain)
    return () => {
      clearTimeout(timer)
      stopListening()
    }
  }, [isWaiting, inView])

  if (isWaiting) return fallback ?? <View style={image.style} />
  return <Image {...image} source={{ uri: wholeAddress(uri) }} onError={() => setWaiting(true)} />
}
