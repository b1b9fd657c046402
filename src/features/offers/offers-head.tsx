/*
 * Draws the coloured band above the list: a way back, the title, a settings button for admin-like
 * roles and three figures. The figures are worked out on each render from the offers passed in, so
 * they follow whatever filter the caller has applied. They are the number of documents, the number
 * accepted or paid, and the sum of the amounts due.
 */
import { router } from 'expo-router'
import { StyleSheet, View } from 'react-native'
import { roundMoney, sumOf } from '@/lib/amount'
import { isAdminLike } from '@/lib/roles'
import { useAuth } from '@/lib/session'
import { Colors } from '@/ui/colors'
import { CURRENCY_LABEL } from '@/lib/currencies'
import { formatFigure } from '@/ui/format'
import { Heading } from '@/ui/heading'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Text } from '@/ui/text'
import { WayBack } from '@/ui/bars/way-back'
import { type Offer, totalDue } from './offer'

/**
 * A paid document counts as accepted too, since an invoice can go from sent to paid without ever
 * being accepted.
 */
const isAccepted = ({ status }: Offer) => status === 'accepted' || status === 'paid'

/** The screen's title, with figures of the listed `offers`, which are null until they are known. */
export function OffersHead({ offers }: { offers: readonly Offer[] | null }) {
  const { role } = useAuth()
  // The sum takes in listed documents of every status, not just the accepted ones. It is rounded
  // because binary fractions drift: 0.1 + 0.2 gives 0.30000000000000004.
  const figures = [
    ['سجل', offers?.length],
    ['مقبول', offers?.filter(isAccepted).length],
    [CURRENCY_LABEL, offers && roundMoney(sumOf(offers, totalDue))],
  ] as const
  return (
    <View style={styles.band}>
      <Row style={styles.title}>
        <WayBack color="headerForeground" />
        <Column grow>
          <Heading title="العروض والفواتير" color="headerForeground" />
        </Column>
        {isAdminLike(role) ? (
          <IconButton
            icon="settings"
            color="headerForeground"
            label="تخصيص المستندات"
            onPress={() => router.push('/(app)/document-customization')}
          />
        ) : null}
      </Row>
      <Row>
        {figures.map(([caption, figure]) => {
          // The test is on the list and not on the figure, so an empty list shows 0 and the dash
          // is kept for figures that aren't known yet.
          const value = offers ? formatFigure(figure) : '—'
          return (
            <View
              key={caption}
              accessible
              aria-label={`${caption}: ${value}`}
              style={styles.figure}
            >
              <Text weight="bold" size={17} color="headerForeground">
                {value}
              </Text>
              <Text size={12} color="primaryLight">
                {caption}
              </Text>
            </View>
          )
        })}
      </Row>
    </View>
  )
}

const styles = StyleSheet.create({
  band: { paddingHorizontal: 16, paddingBottom: 6, backgroundColor: Colors.light.headerBackground },
  title: { minHeight: 44 },
  figure: { flexGrow: 1, alignItems: 'center' },
})
