/*
 * Draws one icon and text on a tinted strip. The caller gives a single colour: `tintOf` derives
 * the background from it, and `Facts` gets it unchanged for the content.
 */
import { StyleSheet, View } from 'react-native'
import { Colors, tintOf } from '@/ui/colors'
import type { IconName } from '@/ui/icon'
import { Facts } from '@/ui/record-card'

type NoticeProps = { icon: IconName; text: string; color: string }

/** A line on a background in a tint of its colour. */
export const Notice = ({ icon, text, color }: NoticeProps) => (
  <View style={[styles.notice, { backgroundColor: tintOf(color) }]}>
    <Facts facts={[{ icon, text, color }]} />
  </View>
)

const styles = StyleSheet.create({
  notice: { paddingHorizontal: 12, paddingVertical: 8, borderRadius: Colors.radius },
})
