/*
 * Shows the entered values of a farm being established before it is saved, read live from the form
 * context. The choice about the standard phases is not part of that form: it comes in as a prop
 * and changes go back through a callback, so the parent owns it. Cards for projects and
 * infrastructure are fixed text, as neither is entered in this flow.
 */
import { useFormContext, useWatch } from 'react-hook-form'
import { StyleSheet } from 'react-native'
import { Card } from '@/ui/card'
import { SwitchField } from '@/ui/forms/switch-field'
import { Text } from '@/ui/text'
import { PHASE_PRESETS } from '../vocabulary/establishment-phases'
import { SOIL_TYPE_LABELS, tr, WATER_SOURCE_LABELS } from '../vocabulary/farm-labels'
import type { EstablishmentValues } from './establishment-values'
import { ReviewRows } from './review-rows'
import { StepHeading } from './step-heading'

/**
 * The three props belong together: when mayCreatePhases is false the switch is not rendered, and
 * onWithPhases is then not called from here.
 */
type EstablishmentReviewProps = {
  /** Whoever may create the standard phases is asked whether to. */
  mayCreatePhases: boolean
  /**
   * Held by the parent, and also decides whether the explanation below the switch is shown.
   */
  withPhases: boolean
  /**
   * The parent has to store the value and pass it back as withPhases, otherwise the switch and its
   * explanation do not follow the tap.
   */
  onWithPhases: (value: boolean) => void
}

/**
 * Takes a strict boolean, so the callers compare with true first; a value that is still undefined
 * then reads as not available.
 */
const available = (value: boolean) => (value ? 'متاحة' : 'غير متاحة')

export function EstablishmentReview({
  mayCreatePhases,
  withPhases,
  onWithPhases,
}: EstablishmentReviewProps) {
  // Needs a form provider above it that holds EstablishmentValues; the type argument does not
  // check this.
  const { control } = useFormContext<EstablishmentValues>()
  // Watched values are typed as possibly undefined, which is why the rows carry fallbacks. For the
  // place, empty parts are filtered out before joining: a city and a region give "city - region",
  // a region alone stands without a dash before it, and neither gives '—'.
  const farm = useWatch({ control })
  return (
    <>
      <StepHeading title="مراجعة البيانات" />
      <Card style={styles.card}>
        <Text weight="bold">المعلومات العامة</Text>
        <ReviewRows
          rows={[
            ['رقم المزرعة', farm.farm_code || '—'],
            ['الاسم', farm.name || '—'],
            ['المالك', farm.owner_name || '—'],
            ['الموقع', [farm.city, farm.region].filter(Boolean).join(' - ') || '—'],
            ['سعر المزرعة / الأرض', farm.land_price || '—'],
            ['المساحة الإجمالية', farm.area_total ? `${farm.area_total} دونم` : '—'],
            ['نوع التربة', tr(SOIL_TYPE_LABELS, farm.soil_type)],
            ['مصدر المياه', tr(WATER_SOURCE_LABELS, farm.water_source)],
            ['الكهرباء', available(farm.has_electricity === true)],
            ['الطرق', available(farm.has_roads === true)],
          ]}
        />
      </Card>
      <Card style={styles.card}>
        <Text weight="bold">المشاريع (0)</Text>
        <Text color="mutedForeground">لا توجد مشاريع مضافة</Text>
      </Card>
      <Card style={styles.card}>
        <Text weight="bold">البنية التحتية</Text>
        <Text color="mutedForeground">
          لم يتم إدخال بيانات البنية التحتية — يمكن إضافتها لاحقاً.
        </Text>
      </Card>
      {mayCreatePhases ? (
        <Card style={styles.card}>
          <Text weight="bold">مراحل التأسيس</Text>
          <SwitchField
            label={`إنشاء المراحل المعيارية الشاملة (${PHASE_PRESETS.length} مرحلة)`}
            value={withPhases}
            onChange={onWithPhases}
          />
          {withPhases ? (
            <Text color="mutedForeground">
              {`سيتم إنشاء ${PHASE_PRESETS.length} مرحلة تأسيسية جاهزة تشمل: سياج، خزانات، شبكة ري، طرقات، مخازن، مسكن عمال، زراعة أشجار، كاميرات وغيرها.`}
            </Text>
          ) : null}
        </Card>
      ) : null}
    </>
  )
}

const styles = StyleSheet.create({ card: { gap: 8 } })
