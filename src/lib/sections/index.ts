export { mediaKey, mediaKind, type MediaItem, useAllAppMedia, useAppMedia } from './app-media'
export { type AppTheme, useAppTheme } from './app-theme'
export {
  ALL_SECTION_TYPES,
  type ContentSection,
  SECTION_TYPE_LABELS,
  type SectionType,
} from './content-section'
export {
  ALL_PAGE_TARGETS,
  buildFarmSectionKey,
  type FarmType,
  getPageLabel,
  PAGE_TARGET_LABELS,
  type PageTarget,
  type Reach,
  shortPageLabel,
  splitKey,
  sectionAudienceNote,
} from './page-keys'
export { useAppSections, useSectionWrites } from './use-app-sections'
