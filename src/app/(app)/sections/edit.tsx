/*
 * Sends whoever opens this route on to the sections list.
 */
import { Redirect } from 'expo-router'

export default function SectionEditRedirect() {
  return <Redirect href="/(app)/sections" />
}
