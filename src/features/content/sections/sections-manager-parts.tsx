/*
 * Holds the explanatory pieces around the section list: a coloured banner that says where the
 * listed sections appear, and a card that leads to another editor. The banner is chosen from the
 * most specific case to the most general: one farm, then the farms of one kind, then the farm
 * list, then a tab shared by all farms. A key that fits none of these gets no banner.
 */
import type { ReactNode } from 'react'
import { StyleSheet } from 'react-native'
import { getPageLabel, splitKey } from '@/lib/sections'
import { Badge } from '@/ui/badge'
import { Card } from '@/ui/card'
import { colorOf, Colors, HUES, tintOf } from '@/ui/colors'
import { Icon, type IconName } from '@/ui/icon'
import { Column, Row } from '@/ui/layout'
import { CardTitle } from '@/ui/record-card'
import { Text } from '@/ui/text'
import { FARM_TABS, FLOWS, type FarmWithSections } from './pages'

/** Says on which farms the listed sections show. */
export function PageBanner({ pageKey, farm }: { pageKey: string; farm?: FarmWithSections }) {
  // A key may name a page alone or a page together with a flow. The flow decides below between the
  // farms of one kind and all farms.
  const { page, flow } = splitKey(pageKey)
  const tab = `تبويب «${getPageLabel(pageKey)}»`
  // A given farm wins over whatever the key says, since the list then holds that farm's own
  // sections. This test has to stay ahead of the flow test.
  if (farm) {
    const own = FLOWS[farm.flow]
    // Names the opposite kind for the contrast in the text: a farm with the flow manage is set
    // against establish, and any other against manage.
    const other = FLOWS[farm.flow === 'manage' ? 'establish' : 'manage']
    return (
      <Banner
        title={`أقسام خاصة بـ «${farm.name || 'هذه المزرعة'}» فقط`}
        text={`أقسام مزرعة ${own.word} — معزولة ومنفصلة تماماً عن ${other.farms}`}
        color={HUES.darkAmber}
        badge={<Badge size="sm" label={own.word} color={own.farmColor} />}
      />
    )
  }
  if (flow)
    return (
      <Banner
        title={`تظهر فقط في ${FLOWS[flow].farms} — ${tab}`}
        text="يمكنك اختيار مزرعة بعينها من قائمة المزارع لإضافة أقسام خاصة بها."
        color={FLOWS[flow].sectionColor}
      />
    )
  if (page === 'farms')
    return (
      <Banner
        title="هذه الأقسام تظهر في قائمة المزارع"
        text="لإضافة أقسام داخل صفحة مزرعة بعينها، اختر «المزارع» ← أقسام المزرعة"
      />
    )
  // The page may be missing or lie outside the farm tabs; both end in null, so nothing is drawn.
  return FARM_TABS.some((one) => one === page) ? (
    <Banner
      title={`تظهر في كل المزارع — ${tab}`}
      text="اختر مزرعة بعينها من قائمة المزارع لإضافة أقسام خاصة بها."
    />
  ) : null
}

type BannerProps = { title: string; text: string; color?: string; badge?: ReactNode }

/**
 * The text takes the colour as given, while the background is resolved with colorOf first and then
 * tinted, so one colour prop sets both.
 */
const Banner = ({ title, text, color = 'primary', badge }: BannerProps) => (
  <Row style={[styles.banner, { backgroundColor: tintOf(colorOf(color)) }]}>
    <Column grow gap={0}>
      <Text weight="bold" size={13} color={color}>
        {title}
      </Text>
      <Text size={12} color={color}>
        {text}
      </Text>
    </Column>
    {badge}
  </Row>
)

type EditorLinkProps = { icon: IconName; title: string; text: string; onPress: () => void }

/** A link to the editor of something other than sections. */
export const EditorLink = ({ icon, title, text, onPress }: EditorLinkProps) => (
  <Card padding={12} elevation="none" accessibilityLabel={title} onPress={onPress}>
    <Row gap={12}>
      <Icon name={icon} color="primary" />
      <Column grow>
        <CardTitle title={title} note={text} />
      </Column>
      <Icon name="chevron-left" color="mutedForeground" />
    </Row>
  </Card>
)

const styles = StyleSheet.create({ banner: { padding: 12, borderRadius: Colors.radius } })
