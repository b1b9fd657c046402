export { PhaseProgress } from './phase-progress'
export { PHASE_PRESETS } from './phases'
export { PHASES_LATER, useStandardPhases } from './use-standard-phases'
