/*
 * Loads the investor's assets and equipment in one request and shows them as a single list of
 * headings and folding cards. assetLines turns the two arrays into lines, and the shape of a line
 * picks the component that draws it. The ids of open cards are kept in this screen's state, so
 * several cards can be open at once. The tiles count records rather than lines, which keeps
 * headings out of the total.
 */
import { useState } from 'react'
import type { Asset } from '@/features/assets'
import { apiGet } from '@/lib/api'
import { toggled } from '@/lib/labels'
import { useRecord } from '@/lib/records'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { Icon } from '@/ui/icon'
import { Column, Row, Screen } from '@/ui/layout'
import { RecordList } from '@/ui/lists/record-list'
import { ScreenTitle } from '@/ui/bars/screen-title'
import { Text } from '@/ui/text'
import { assetLines, type HeadingLine, type InvestorEquipment } from './asset-lines'
import { AssetCard, EquipmentCard } from './cards'

type Answer = { data?: Asset[]; farm_equipment?: InvestorEquipment[] }

export function InvestorAssetsScreen() {
  const { data: answer, ...state } = useRecord({
    key: ['investor-assets'],
    read: () => apiGet<Answer>('/investor/assets'),
    fallback: 'فشل تحميل الأصول',
  })
  const [openIds, setOpenIds] = useState<string[]>([])
  // Until the answer arrives, or if it is null or leaves out a list, empty arrays stand in, so the
  // code below needs no checks.
  const { data: assets = [], farm_equipment: equipment = [] } = answer ?? {}
  const { lines, farmCount } = assetLines(assets, equipment)
  const all = [...assets, ...equipment]
  // Counted over both kinds: 2 available assets and 1 available machine give 3.
  const available = all.filter(({ status }) => status === 'available').length

  return (
    <Screen>
      <ScreenTitle title="أصولي ومعداتي" />
      <RecordList
        list={{ ...state, rows: lines }}
        loadingMessage="جار تحميل الأصول..."
        empty={{
          icon: 'package',
          title: 'لا توجد أصول أو معدات',
          description: 'لم يتم ربط أي أصول أو معدات بمزارعك حتى الآن',
        }}
        header={
          all.length > 0 ? (
            <Column style={{ marginBottom: 12 }}>
              <FigureTiles
                figures={[
                  { label: 'إجمالي الأصول', value: all.length },
                  { label: 'مزرعة', value: farmCount },
                  { label: 'متاح', value: available, color: 'primary' },
                ]}
              />
            </Column>
          ) : undefined
        }
        shapeOf={({ shape }) => shape}
        card={(line) => {
          // Headings do not fold, so they are returned before any fold state is built.
          if (line.shape === 'heading') return <GroupHeading {...line.heading} />
          const fold = {
            isOpen: openIds.includes(line.id),
            // Assets and equipment share this one list of open ids.
            onToggle: () => setOpenIds(toggled(openIds, line.id)),
          }
          return line.shape === 'asset' ? (
            <AssetCard asset={line.asset} {...fold} />
          ) : (
            <EquipmentCard equipment={line.equipment} {...fold} />
          )
        }}
      />
    </Screen>
  )
}

/**
 * A minor heading is smaller and muted: icon 14 and text 13 instead of 18 and 16. The count uses a
 * ternary rather than &&, because a bare 0 left in the Row would be text outside a Text, which
 * React Native rejects.
 */
function GroupHeading({ icon, title, count, minor }: HeadingLine) {
  const color = minor ? 'mutedForeground' : 'primary'
  return (
    <Row>
      <Icon name={icon} size={minor ? 14 : 18} color={color} />
      <Column grow>
        <Text accessibilityRole="header" weight="bold" size={minor ? 13 : 16} color={color}>
          {title}
        </Text>
      </Column>
      {count ? (
        <Text size={13} color="mutedForeground">
          {count}
        </Text>
      ) : null}
    </Row>
  )
}
