import type { DrawnPage, FarmType } from '@/lib/sections/page-keys'
import { useAppSections } from '@/lib/sections/use-app-sections'
import { SectionRenderer } from './section-renderer'

type PageSectionsProps = {
  page: DrawnPage
  farmType?: FarmType
  /** With a farm, its own sections follow those of all farms. */
  farmId?: string
}

/** The content that administrators placed on one page. */
export function PageSections({ page, farmType, farmId }: PageSectionsProps) {
  const { sections } = useAppSections(page, farmId, {
    includeGlobal: true,
    farmFlowType: farmType,
  })
  return sections
    .filter((section) => section.is_visible)
    .map((section) => <SectionRenderer key={section.id} section={section} />)
}
