import { apiDelete, apiGet, apiPatch, apiPost } from '../api'
import { extractError } from '../errors'
import { dlog } from '../log'
import { useRecord, useWrite, type WaitingWrite } from '../records'
import type { ContentSection, NewContentSection } from './content-section'
import { arrangeSections, type SectionScope, sectionsPath } from './page-keys'

type Place = Pick<ContentSection, 'id' | 'position'>
type Change = { id: string; changes: Partial<NewContentSection> }

const noSections: ContentSection[] = []

/**
 * The content sections of a page, hidden ones included. With `includeGlobal`, those that the page
 * has for all farms stand before the farm's own.
 */
export function useAppSections(
  page?: string,
  farmId?: string,
  options: Omit<SectionScope, 'page' | 'farmId'> = {},
) {
  const scope = { page, farmId, ...options }
  const { data, ...state } = useRecord({
    key: ['sections', sectionsPath(scope)],
    read: () => readSections(scope),
    waiting: withWaitingChange,
  })
  return { sections: data ? arrangeSections(data, scope) : noSections, ...state }
}

async function readSections(scope: SectionScope) {
  const page = scope.page ?? null
  dlog('SECTIONS_FETCH_START', { page })
  try {
    return await apiGet<ContentSection[]>(sectionsPath(scope))
  } catch (failure) {
    dlog('SECTIONS_FETCH_ERROR', { page, err: extractError(failure) })
    throw failure
  } finally {
    dlog('SECTIONS_FETCH_DONE', { page })
  }
}

/** A new section is not among these: it shows once the server has given it its place. */
function withWaitingChange(sections: ContentSection[], { method, path, body }: WaitingWrite) {
  if (path === '/sections/reorder') {
    const { items } = body as { items: Place[] }
    return sections
      .map((section) => ({ ...section, ...items.find(({ id }) => id === section.id) }))
      .sort((one, other) => one.position - other.position)
  }
  if (method === 'DELETE') return sections.filter(({ id }) => path !== `/sections/${id}`)
  return sections.map((section) =>
    method === 'PATCH' && path === `/sections/${section.id}`
      ? { ...section, ...(body as Change['changes']) }
      : section,
  )
}

/** What the editors do to sections. Every list of sections follows by itself. */
export function useSectionWrites() {
  const updateSection = useWrite(
    ({ id, changes }: Change) => apiPatch<ContentSection>(`/sections/${id}`, changes),
    { record: ({ id }) => id },
  )
  return {
    updateSection,
    toggleVisibility: (id: string, visible: boolean) =>
      updateSection.run({ id, changes: { is_visible: visible } }),
    createSection: useWrite((fields: NewContentSection) =>
      apiPost<ContentSection>('/sections', fields, { queue: !fields.subscription_id }),
    ),
    duplicateSection: useWrite(
      (id: string) => apiPost<ContentSection>(`/sections/${id}/duplicate`, {}),
      { record: (id) => id },
    ),
    deleteSection: useWrite(
      (id: string) => apiDelete(`/sections/${id}`, undefined, { queue: false }),
      { record: (id) => id },
    ),
    reorderSections: useWrite((items: Place[]) => apiPost('/sections/reorder', { items }), {
      record: JSON.stringify,
    }),
  }
}
