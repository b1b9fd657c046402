/*
 * Shows one crop project: a card with its status and main facts, its basic data, and a panel with
 * its costs and harvests. CropsTab calls useProjectWrites once and passes the result to the forms
 * together with the crop and the currency symbol, so that they share one saving state. Those who
 * may enter data get forms, and others get plain rows. The panel takes its totals from
 * visibleCropMoney, which leaves undefined what the reader may not see.
 */
import { useState } from 'react'
import {
  type FarmProject,
  PROJECT_STATUS_BADGES,
  PROJECT_STATUS_EXTENDED_LABELS,
  useFarmRights,
  useShownMoney,
} from '@/features/farm-records'
import { labelOf, optionsOf } from '@/lib/labels'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { HUES } from '@/ui/colors'
import { getCurrencySymbol } from '@/lib/currencies'
import { DetailRow, DetailRows } from '@/ui/detail-row'
import { FigureTiles } from '@/ui/figures/figure-tiles'
import { formatDate, formatMoney, formatQuantity } from '@/ui/format'
import { ChipPicker } from '@/ui/forms/chip-picker'
import { Icon } from '@/ui/icon'
import { IconButton } from '@/ui/icon-button'
import { Column, Row } from '@/ui/layout'
import { Facts } from '@/ui/record-card'
import { TabPage } from '@/ui/bars/tab-page'
import { Text } from '@/ui/text'
import { TitledCard } from '@/ui/titled-card'
import { EditProjectModal } from '../forms/edit-project'
import { areaText } from '../size-texts'
import { COST_METHOD_LABELS, type Crop, listOf, visibleCropMoney } from './crop'
import {
  CostEntryForm,
  CropDataForm,
  type CropFormProps,
  DirectCostForm,
  ProductionForm,
} from './crop-forms'
import { useProjectWrites } from '../use-project-writes'

type CropsTabProps = {
  project: FarmProject
  currency?: string
  canEdit: boolean
  canAddRecords: boolean
}

/** What grows in a greenhouse or a hydroponic project, with its costs and its harvests. */
export function CropsTab({ project, currency, canEdit, canAddRecords }: CropsTabProps) {
  // One switch folds both the basic data and the panel below the card.
  const [isOpen, setOpen] = useState(false)
  // Only a flag is kept. The modal gets the current `project` while it is set and null otherwise,
  // so it doesn't work on a copy from the moment it was opened.
  const [isEditing, setEditing] = useState(false)
  const writes = useProjectWrites(project)
  // A project without `data` counts as an empty crop. The annotation checks nothing at run time,
  // so the panel reads the lists through listOf, which turns anything but an array into an empty
  // one.
  const crop: Crop = project.data ?? {}
  const forms = { crop, writes, symbol: getCurrencySymbol(currency) }
  // Either right is enough for the crop's forms, but the button that edits the project itself
  // needs `canEdit`.
  const canEnter = canEdit || canAddRecords
  // An active project has its label and badge set below. Any other status is looked up in the two
  // tables, and one without a badge there is shown as `muted`.
  const { status } = project
  // The forms are hidden, not removed, so that they keep what was typed.
  const folded = { display: isOpen ? 'flex' : 'none' } as const
  return (
    <TabPage>
      <TitledCard
        title={project.name}
        action={
          <Row gap={12}>
            <Column>
              <Badge
                size="sm"
                label={
                  status === 'active' ? 'نشط' : labelOf(PROJECT_STATUS_EXTENDED_LABELS, status)
                }
                variant={
                  status === 'active' ? 'success' : (PROJECT_STATUS_BADGES[status] ?? 'muted')
                }
              />
            </Column>
            {canEdit ? (
              <IconButton
                icon="edit-2"
                size={16}
                label={`تعديل ${project.name}`}
                onPress={() => setEditing(true)}
              />
            ) : null}
          </Row>
        }
      >
        <Facts
          facts={[
            { icon: 'tag', text: crop.crop_type },
            { icon: 'maximize', text: areaText(project.area, project) },
            {
              icon: 'git-branch',
              text: crop.seedling_count && formatQuantity(crop.seedling_count, 'شتلة'),
            },
          ]}
        />
        <Button
          label="تفاصيل وإدخال البيانات"
          variant="outline"
          aria-expanded={isOpen}
          icon={<Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={18} color="primary" />}
          iconPosition="right"
          onPress={() => setOpen(!isOpen)}
        />
        <Column gap={12} style={folded}>
          {canEnter ? <CropDataForm {...forms} /> : <CropData crop={crop} />}
        </Column>
      </TitledCard>
      <Column gap={12} style={folded}>
        <CostProductionPanel {...forms} project={project} canEnter={canEnter} />
      </Column>
      <EditProjectModal
        project={isEditing ? project : null}
        currency={currency}
        onClose={() => setEditing(false)}
      />
    </TabPage>
  )
}

/**
 * Stands in for CropDataForm where the reader can't enter data, so a field added to that form
 * needs a row here as well. The crop type falls back to a dash, which leaves at least one row with
 * a value.
 */
const CropData = ({ crop }: { crop: Crop }) => (
  <DetailRows
    rows={[
      { label: 'نوع الخضار', value: crop.crop_type || '—' },
      { label: 'الصنف / الهجين', value: crop.variety },
      { label: 'المساحة (دونم)', value: crop.planted_area },
      { label: 'عدد الشتلات', value: crop.seedling_count },
      { label: 'تردد الحصاد', value: crop.harvest_frequency },
    ]}
  />
)

/**
 * withEntry appends, so the end of the list holds the latest entries: of seven, this gives the
 * 7th, 6th, 5th and 4th. The order is that of entry, not of `date`. slice makes a copy, so reverse
 * doesn't touch the stored list. The comma in `<Entry,>` keeps TSX from reading it as a tag.
 */
const lastFour = <Entry,>(entries: Entry[] | undefined) => listOf(entries).slice(-4).reverse()

type PanelProps = CropFormProps & { project: FarmProject; canEnter: boolean }

/**
 * `forms` holds exactly the props that the crop forms share, and is spread into each of them.
 */
function CostProductionPanel({ project, canEnter, ...forms }: PanelProps) {
  const { crop, symbol } = forms
  const shown = useShownMoney(project)
  const { showsCosts, showsRevenue } = shown
  // Passed on as `isCustomer`: a read-only reader whose crop comes without `production_entries`
  // gets no revenue tile, while others see 0.
  const { isReadOnly } = useFarmRights()

  // Undefined until the reader picks a method. From then on the pick wins over the stored method,
  // but it is stored only when one of the cost forms is saved.
  const [chosenMethod, setMethod] = useState<string>()
  // A missing or unknown stored method counts as detailed.
  const method = chosenMethod ?? (crop.cost_method === 'direct' ? 'direct' : 'detailed')
  // The method on screen replaces the stored one, so that the sums are asked for the method just
  // picked, before anything is saved.
  const { costs, revenue, net } = visibleCropMoney(
    { ...crop, cost_method: method },
    shown,
    isReadOnly,
  )
  // If a farm hides its production from investors, the entries have no quantity.
  const produced = lastFour(
    listOf(crop.production_entries).filter(({ quantity }) => quantity != null),
  )
  // A net of -300 is red, 0 and above are green. A hidden net also comes out green here, but it
  // gets no tile.
  const totals = [
    { label: 'تكاليف', sum: costs, color: HUES.red },
    { label: 'إيرادات', sum: revenue, color: HUES.green },
    { label: 'الصافي', sum: net, color: (net ?? 0) < 0 ? HUES.red : HUES.green },
  ]
  // Tiles are dropped for undefined only, so a sum of 0 stays visible. Switching the method swaps
  // one cost form for the other, and what was typed in the first is lost. Single costs are listed
  // under the detailed method alone. The list of harvests doesn't depend on `showsRevenue`, which
  // hides only the prices in it.
  return (
    <>
      <FigureTiles
        figures={totals.map(
          ({ sum, ...total }) => sum !== undefined && { ...total, value: formatMoney(sum, symbol) },
        )}
      />
      {showsCosts ? (
        <TitledCard title="التكاليف" icon="dollar-sign">
          {canEnter ? (
            <>
              <ChipPicker
                label="طريقة التكاليف"
                options={optionsOf(COST_METHOD_LABELS)}
                value={method}
                onSelect={setMethod}
                keepsChoice
              />
              {method === 'direct' ? <DirectCostForm {...forms} /> : <CostEntryForm {...forms} />}
            </>
          ) : (
            <DetailRow label="طريقة التكاليف" value={labelOf(COST_METHOD_LABELS, method)} />
          )}
          {lastFour(method === 'direct' ? [] : crop.costs).map(({ category, amount }, index) => (
            <DetailRow key={index} label={category} value={formatMoney(amount, symbol)} />
          ))}
        </TitledCard>
      ) : null}
      {canEnter ? (
        <TitledCard title="تسجيل إنتاج" icon="trending-up">
          <ProductionForm {...forms} />
        </TitledCard>
      ) : null}
      {produced.length > 0 ? (
        <TitledCard title="آخر الإنتاج">
          {produced.map(({ date, quantity, unit, price }, index) => (
            <Row key={index} style={{ justifyContent: 'space-between' }}>
              <Text color="mutedForeground">{formatDate(date)}</Text>
              <Text weight="semibold">{formatQuantity(quantity, unit)}</Text>
              <Text color={HUES.green}>
                {price && showsRevenue ? formatQuantity(price, symbol) : ''}
              </Text>
            </Row>
          ))}
        </TitledCard>
      ) : null}
    </>
  )
}
