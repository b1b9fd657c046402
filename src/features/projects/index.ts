export { buildDonutSlices } from './build-donut-slices'
export { DailyTab } from './daily-tab'
export { ProjectsTab } from './projects-tab'
