/*
 * Sends whoever opens this route on to the media library.
 */
import { Redirect } from 'expo-router'

export default function SectionsMediaRedirect() {
  return <Redirect href="/(app)/media-library" />
}
