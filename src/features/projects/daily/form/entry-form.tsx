import {
  ALL_OPERATIONS,
  type DailyRecord,
  type DailyRecordCategory,
  dailyRecordKind,
  recordKindOf,
  getCategory,
  isFish,
  isSaleOnly,
  type Operation,
  toDailyRecord,
  useFarmDetail,
  useNurseryItems,
  useRecordCreation,
} from '@/features/farm-records'
import { useProjectStock, useSupplyUse, useWarehouse } from '@/features/stock'
import { amountOf } from '@/lib/amount'
import { today } from '@/lib/dates'
import { noteEntered } from '@/lib/offline/store'
import { isOnServer, useRecordWrites } from '@/lib/records'
import { getCurrencySymbol } from '@/lib/currencies'
import { reportFailure } from '@/ui/sheets/dialogs'
import { InvestorVisibleNotes } from '@/ui/forms/investor-visible-notes'
import { RecordForm } from '@/ui/forms/record-form'
import {
  type NewRecordFormProps,
  ReopenRefused,
  type ReopenedFormProps,
} from '@/ui/forms/reopen-refused'
import { SideBySide } from '@/ui/layout'
import { TitledCard } from '@/ui/titled-card'
import type { RecordedProject } from '../recorded-project'
import { useAnimalChoices } from './animal-choice'
import { ApiarySection, LivestockSection, PoultrySection } from './animal-sections'
import { changedRecordBody, isPriceForgotten, newRecordBody } from './entry-body'
import { AmountEntry, DateEntry, MultiChipEntry, TextEntry } from './entry-fields'
import {
  EMPTY_DAILY_FORM,
  type Entry,
  entrySchema,
  type EntryValues,
  formOf,
  usagesOf,
  usualUnit,
} from './entry-values'
import { ProductionSection, SaleSection } from './produce-sections'
import { SuppliesSection } from './supplies-section'

const PLANT_OPERATIONS: Operation[] = [
  'irrigation',
  'fertilization',
  'spraying',
  'pruning',
  'weeding',
  'plowing',
  'hoeing',
  'pest_control',
  'harvesting',
  'transplanting',
  'other',
]
const ANIMAL_OPERATIONS: Operation[] = [
  'feeding',
  'vaccination',
  'treatment',
  'inspection',
  'cleaning',
  'shearing',
  'other',
]
const OPERATIONS: Record<DailyRecordCategory, Operation[]> = {
  plant: PLANT_OPERATIONS,
  greenhouse: PLANT_OPERATIONS,
  hydroponic: [
    'nutrient_check',
    'water_change',
    'ph_measure',
    'irrigation',
    'fertilization',
    'spraying',
    'harvesting',
    'other',
  ],
  nursery: [
    'transplanting',
    'irrigation',
    'fertilization',
    'spraying',
    'pruning',
    'pest_control',
    'seedling_transfer',
    'other',
  ],
  livestock: ANIMAL_OPERATIONS,
  poultry: ANIMAL_OPERATIONS,
  apiary: ANIMAL_OPERATIONS,
}

/** Greenhouses and hydroponic projects offer the harvest only when they have a planting date. */
const operationsOf = (category: DailyRecordCategory, { planting_date }: RecordedProject) =>
  OPERATIONS[category]
    .filter((key) => key !== 'harvesting' || category === 'plant' || planting_date)
    .map((value) => ({ value, label: ALL_OPERATIONS[value] }))

const UNPRICED = {
  title: 'بيع بلا سعر',
  message: 'كامل الإنتاج محدَّد للبيع ولا سعر له، فلن يُسجَّل له إيراد ولن يدخل المخزن.',
  yes: 'حفظ بلا سعر',
}

type EntryFormProps = NewRecordFormProps<DailyRecord> & {
  project: RecordedProject
  farmName: string | undefined
  currency?: string | null
  record?: DailyRecord
}

/** Loads its choices even while it is closed, so that they are there without a connection. */
export function EntryForm({
  project,
  farmName,
  currency,
  record,
  prefill,
  ...sheet
}: EntryFormProps) {
  const category = getCategory(project.project_type)
  const unit = isFish(project.project_type) ? 'كغ' : 'لتر'
  const symbol = getCurrencySymbol(currency)
  const { update } = useRecordWrites(recordKindOf(project))
  const creation = useRecordCreation(project)
  const supplyUse = useSupplyUse(project.farm_id)
  const supplies = useWarehouse(project.farm_id)
  const animals = useAnimalChoices(project, category === 'livestock')
  const stock = useProjectStock(project)
  const nursery = useNurseryItems(project, category === 'nursery')
  const items = nursery.rows.filter(isOnServer)

  const origin = record ?? (prefill && toDailyRecord(prefill))
  const entry: Entry = { category, origin, isEdit: !!record, hasNurseryItems: items.length > 0 }
  const saleOnly = isSaleOnly(origin)
  const onlyItem = items.length === 1 ? items[0] : undefined
  const start = () =>
    origin
      ? formOf(origin, category)
      : {
          record_date: today(),
          nursery_item_id: onlyItem?.id,
          production_unit: onlyItem?.name ?? usualUnit(category),
        }

  const typedOf = (values: EntryValues, changes: Partial<EntryValues>) => ({
    category,
    unit,
    values,
    changes,
  })
  const save = async (values: EntryValues, changes: Partial<EntryValues>) => {
    const typed = typedOf(values, changes)
    if (record) {
      const body = changedRecordBody(typed, record)
      return Object.keys(body).length > 0
        ? update(record.id, body, { about: record })
        : { data: null, error: null }
    }
    const place = { farm_id: project.farm_id, project_id: project.id, project_category: category }
    const saving = creation.run({ ...place, ...newRecordBody(typed, origin) })
    const usages = usagesOf(values)
    if (usages.length === 0) return saving
    const using = supplyUse.run({ usages, follows: dailyRecordKind.path })
    if ((await saving).error === null) {
      await reportFailure(using, 'حُفظ السجل، لكن المستلزمات لم تُخصم من المخزن.')
      // `RecordForm` notes only the record's fields; this lists the supplies if their use is refused.
      const used = values.warehouse_usages.flatMap(({ item_id: field, label, quantity: text }) =>
        text ? { field, label, text } : [],
      )
      await noteEntered((await using).data, used)
    }
    return saving
  }

  return (
    <RecordForm
      {...sheet}
      title={record ? 'تعديل السجل' : 'إضافة سجل تشغيلي'}
      subtitle={[project.name, farmName].filter(Boolean).join(' • ')}
      tone="primary"
      saveLabel="حفظ السجل"
      savingLabel="جار الحفظ..."
      cancellable
      invalidTitle="خطأ"
      schema={entrySchema(entry)}
      empty={EMPTY_DAILY_FORM}
      record={record && { ...start(), id: record.id }}
      prefill={start}
      save={save}
      confirmFirst={(values, changes) =>
        !origin && isPriceForgotten(typedOf(values, changes)) && UNPRICED
      }
    >
      <DateEntry name="record_date" label="التاريخ" required />
      {saleOnly ? null : category === 'livestock' ? (
        <LivestockSection animals={animals} unit={unit} />
      ) : (
        <ProductionSection category={category} items={items} failure={nursery.error} />
      )}
      {category === 'poultry' && !saleOnly ? <PoultrySection /> : null}
      {category === 'apiary' && !saleOnly ? <ApiarySection /> : null}
      <TitledCard icon="list" title="العمليات المنفذة">
        <MultiChipEntry
          name="operations_performed"
          label="العمليات المنفذة"
          options={operationsOf(category, project)}
          bare
        />
      </TitledCard>
      <TitledCard icon="trending-down" title="التكاليف">
        <SideBySide>
          <AmountEntry name="costs_amount" label={`المبلغ (${symbol})`} />
          <TextEntry name="costs_notes" label="التفاصيل" placeholder="عمالة، مستلزمات..." />
        </SideBySide>
      </TitledCard>
      <SaleSection
        category={category}
        symbol={symbol}
        saleOnly={saleOnly}
        herdUnit={unit}
        hasStock={!origin && stock.rows.some((row) => amountOf(row.current_stock) > 0)}
      />
      {/* Supplies are another write, which an edited or reopened record already has. */}
      {origin ? null : <SuppliesSection supplies={supplies} />}
      <InvestorVisibleNotes placeholder="ملاحظات إضافية..." />
    </RecordForm>
  )
}

export const RefusedDailyRecord = () => (
  <ReopenRefused kind={dailyRecordKind}>{(form) => <RefusedForm {...form} />}</ReopenRefused>
)

function RefusedForm(form: ReopenedFormProps<DailyRecord>) {
  const { farm_id = '', project_id, project_category } = form.prefill
  const { farm, projects } = useFarmDetail(farm_id)
  const project = projects.find(({ id }) => id === project_id) ?? {
    id: project_id ?? '',
    farm_id,
    name: '',
    project_type: project_category ?? '',
  }
  return <EntryForm {...form} project={project} farmName={farm?.name} currency={farm?.currency} />
}
