/*
 * Shows each phase with its controls, its checklist details and its photos. PhasesContent loads
 * phases and checklist once and hands them to the cards through PhaseBoard's callback. The photo
 * hook is also called once here, so the cards share one opened photo and one viewer, which sits
 * beside the board and outlives any card. Status and percentage changes leave through the card's
 * callbacks.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import { leftToRight, withNumbersInOrder } from '@/lib/text/left-to-right'
import { Badge } from '@/ui/badge'
import { Button } from '@/ui/button'
import { Colors } from '@/ui/colors'
import { DetailRows } from '@/ui/detail-row'
import { Row } from '@/ui/layout'
import { ProgressBar } from '@/ui/figures/progress-bar'
import { Text } from '@/ui/text'
import { type InfrastructureItem, phaseDetails } from '../checklist/infra-items'
import { type FarmPhase, percentOf, percentOfStatus } from './phases'
import { StatusChips } from '../status-chips'
import { INFRA_STATUS, PHASE_STATUS, shownStatus } from '../statuses'
import { useChecklist } from '../checklist/use-checklist'
import { useFarmPhases } from './use-farm-phases'
import { PANEL } from './board-kinds'
import { type BoardProps, PhaseBoard, type PhaseCardProps } from './phase-board'
import { PhaseCard } from './phase-card'
import { PhaseImagesSection, PhasePhotoViewer, usePhasePhotos } from './phase-photos'

/** The phases on the establishment's own page, each with the checklist's details and its photos. */
export function PhasesContent(props: BoardProps & { top?: ReactNode }) {
  const phasesQuery = useFarmPhases(props.farmId)
  // Until the checklist is loaded the list is empty, and the cards can already be drawn.
  const { data: items = [] } = useChecklist(props.farmId)
  const photos = usePhasePhotos(props.farmId, phasesQuery)
  // Two different rights apply to photos: uploading depends on the permission of the single card,
  // deleting on `canEdit` for the whole page.
  return (
    <>
      <PhaseBoard
        {...props}
        kind={PANEL}
        phasesQuery={phasesQuery}
        card={(card) => (
          <PanelCard {...card}>
            <Details phase={card.phase} items={items} />
            <PhaseImagesSection
              phase={card.phase}
              photos={photos}
              canUpload={card.permission !== 'none'}
            />
          </PanelCard>
        )}
      />
      <PhasePhotoViewer photos={photos} canDelete={props.rights.canEdit} />
    </>
  )
}

function PanelCard({ children, ...card }: PhaseCardProps & { children: ReactNode }) {
  const { phase, permission, isBusy, onStatus } = card
  const head = (
    <>
      <Text weight="bold" size={15} style={styles.grow}>
        {phase.title}
      </Text>
      <Badge size="sm" {...shownStatus(PHASE_STATUS, phase.status)} style={styles.badge} />
    </>
  )
  // The permission picks the controls: 'all' gets the status chips, 'in_progress_only' the step
  // buttons until the phase is completed, and the rest neither. A chip passes the percentage of
  // its status along, so choosing 'in_progress' gives 50 even if the phase stood at 80.
  return (
    <PhaseCard {...card} head={head}>
      {permission === 'in_progress_only' && phase.status !== 'completed' ? (
        <Steps {...card} />
      ) : null}
      {permission === 'all' ? (
        <StatusChips
          statuses={INFRA_STATUS}
          value={phase.status}
          busy={isBusy}
          onChange={(status) => onStatus(status, percentOfStatus(status))}
        />
      ) : null}
      {children}
    </PhaseCard>
  )
}

/**
 * The two strings serve as key, spoken label and value at once: parseInt reads '+10%' as 10 and
 * '-10%' as -10, ignoring the percent sign. Only the visible label goes through `leftToRight`, so
 * the parsed text stays plain.
 */
const Steps = ({ phase, isBusy, onStep }: PhaseCardProps) => (
  <>
    <Row>
      <Text color="mutedForeground" style={styles.grow}>
        نسبة الإنجاز
      </Text>
      <Text weight="bold" size={16} color="primary">{`${percentOf(phase)}%`}</Text>
    </Row>
    <ProgressBar value={percentOf(phase)} max={100} color={Colors.light.primary} />
    <Row gap={12}>
      {['+10%', '-10%'].map((step) => (
        <Button
          key={step}
          variant={step === '+10%' ? 'primary' : 'outline'}
          label={isBusy ? '...' : leftToRight(step)}
          accessibilityLabel={step}
          disabled={isBusy}
          onPress={() => onStep(parseInt(step))}
          style={styles.grow}
        />
      ))}
    </Row>
  </>
)

/**
 * Details found by `phaseDetails` take precedence over the notes, which are then not shown at all.
 */
function Details({ phase, items }: { phase: FarmPhase; items: InfrastructureItem[] }) {
  const rows = phaseDetails(phase, items)
  if (rows.length > 0) {
    return (
      <View style={styles.details}>
        <Text weight="semibold" size={13}>
          تفاصيل البنية التحتية
        </Text>
        <DetailRows rows={rows} />
      </View>
    )
  }
  // Notes that begin with '{' hold synced details rather than text for people, so they are left
  // out, as are empty notes.
  return phase.notes && !phase.notes.startsWith('{') ? (
    <Text size={13} color="mutedForeground">
      {withNumbersInOrder(phase.notes)}
    </Text>
  ) : null
}

const styles = StyleSheet.create({
  grow: { flex: 1 },
  badge: { alignSelf: 'center' },
  details: { padding: 10, borderRadius: Colors.radius, backgroundColor: Colors.light.muted },
})
