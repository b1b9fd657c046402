/*
 * Draws a small paper whose blocks appear and vanish with the switches of one layout, tinted in
 * the company's colour. It is a pure function of its props: it reads no form and loads no
 * settings, so the caller has to pass the current values to keep it up to date.
 */
import { StyleSheet, View } from 'react-native'
import { Colors, HUES } from '@/ui/colors'
import { Row } from '@/ui/layout'
import { Picture } from '@/ui/photos/picture'
import { Text } from '@/ui/text'
import type { DocumentLayout } from '../company-settings'

type DocumentPreviewProps = { layout: DocumentLayout; color: string; logo?: string }

/** A sketch of the sections that a document will have. */
export function DocumentPreview({ layout, color, logo }: DocumentPreviewProps) {
  // Appends two hex digits of opacity to the colour: `20` is 32 of 255, about 13%, and no digits
  // means fully opaque. So `color` has to be in the six-digit form `#RRGGBB`; a short form or a
  // colour name would give an invalid value.
  const filled = (alpha = '') => ({ backgroundColor: color + alpha })
  // A hidden section returns null and not an empty view, so the paper's gap closes up around it.
  const block = (isShown: boolean, label: string) =>
    isShown ? (
      <View style={[styles.block, filled('20')]}>
        <Text size={10} color={color}>
          {label}
        </Text>
      </View>
    ) : null
  const company = logo ? (
    <Picture uri={logo} contentFit="contain" style={styles.logo} />
  ) : (
    <View style={[styles.logo, filled('30')]} />
  )
  return (
    <View style={styles.paper}>
      <View style={[styles.bar, filled()]} />
      <Row style={styles.head}>
        <View style={[styles.block, filled()]}>
          <Text size={10} weight="bold" color={HUES.white}>
            فاتورة / عرض
          </Text>
        </View>
        {layout.show_company_info ? company : null}
      </Row>
      {block(layout.show_cr_vat, 'السجل التجاري / الضريبي')}
      {block(layout.show_client, 'بيانات العميل')}
      {layout.show_items ? (
        <View style={[styles.items, filled('15'), { borderColor: `${color}30` }]}>
          <View style={[styles.strip, filled()]} />
        </View>
      ) : null}
      <View style={[styles.strip, filled('10')]} />
      {block(layout.show_notes, 'ملاحظات')}
      {block(layout.show_payment_terms, 'شروط الدفع')}
      {block(layout.show_bank_details, 'البيانات البنكية')}
      {block(layout.show_signature, 'سطر التوقيع')}
      {layout.show_footer ? <View style={[styles.rule, filled()]} /> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  paper: {
    gap: 5,
    padding: 10,
    borderWidth: 1,
    borderColor: Colors.light.border,
    borderRadius: Colors.radius,
    backgroundColor: HUES.white,
  },
  bar: { height: 4, borderRadius: 2 },
  head: { justifyContent: 'space-between' },
  logo: { width: 50, height: 20, borderRadius: 3 },
  block: { paddingHorizontal: 8, borderRadius: 3 },
  items: { height: 44, borderWidth: 1, borderRadius: 3 },
  strip: { height: 10, borderRadius: 2 },
  rule: { height: 2 },
})
