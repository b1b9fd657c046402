import { impactAsync, ImpactFeedbackStyle } from 'expo-haptics'

/** The light tap that answers a press. Phones without a motor stay silent. */
export function lightTap() {
  impactAsync(ImpactFeedbackStyle.Light).catch(() => {})
}
