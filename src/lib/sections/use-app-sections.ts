/*
 * Gives screens the sections of a scope with the phone's own writes already applied, and gives
 * editors the writes themselves. `useRecord` reads the list and passes each unseen write through
 * `withOwnWrite`, which works out the list as it will be; `arrangeSections` then puts it in the
 * order of the scope. The writers in `useSectionWrites` therefore never touch a list directly.
 */
import { apiDelete, apiGet, apiPatch, apiPost } from '../api'
import { extractError } from '../errors'
import { dlog } from '../log'
import type { Changes } from '../own-changes'
import {
  createdRow,
  isOnServer,
  type UnseenWrite,
  useRecord,
  useWrite,
  type Waiting,
  withChange,
} from '../records'
import type { ContentSection, NewContentSection } from './content-section'
import { arrangeSections, keysOf, type SectionScope, sectionsPath } from './page-keys'

type SectionPosition = Pick<ContentSection, 'id' | 'position'>
type Change = {
  id: string
  changes: Changes<NewContentSection>
  /** Its page key, to read the stored section when its content changes. */
  page?: string
}
type Options = Omit<SectionScope, 'page' | 'farmId'> & {
  /** For an editor: reads at every visit, and adds the new sections that still wait on the phone. */
  withWaiting?: boolean
}

const noSections: Waiting<ContentSection>[] = []

/**
 * The content sections of a page, hidden ones included. With `includeGlobal`, those that the page
 * has for all farms stand before the farm's own.
 */
export function useAppSections(
  page?: string,
  farmId?: string,
  { withWaiting, ...options }: Options = {},
) {
  const scope = { page, farmId, ...options }
  // The request path serves as the key, and `withWaiting` is not part of it, so an editor and a
  // page with the same scope name the same record and differ only in what they filter out.
  const { data, applyWritesTo, ...state } = useRecord<Waiting<ContentSection>[]>({
    key: ['sections', sectionsPath(scope)],
    read: () => readSections(scope),
    fallback: 'خطأ في تحميل الأقسام',
    everyVisit: withWaiting,
    applyWrite: (sections, write) => withOwnWrite(sections, write, scope),
  })
  // Before there is any data, the own writes are applied to an empty list, so an editor can
  // already show a new section that waits.
  const known = data ?? applyWritesTo(noSections)
  const shown = withWaiting ? known : known.filter(isOnServer)
  return { sections: arrangeSections(shown, scope), ...state }
}

async function readSections(scope: SectionScope) {
  const page = scope.page ?? null
  dlog('SECTIONS_FETCH_START', { page })
  try {
    return await apiGet<ContentSection[]>(sectionsPath(scope))
  } catch (failure) {
    dlog('SECTIONS_FETCH_ERROR', { page, err: extractError(failure) })
    // Thrown on after logging, so that `useRecord` learns of the failure.
    throw failure
  } finally {
    dlog('SECTIONS_FETCH_DONE', { page })
  }
}

/**
 * Returns the list as it stands after one write, or the same array if the write doesn't concern
 * it. The method, path and body decide the case.
 */
function withOwnWrite(
  sections: Waiting<ContentSection>[],
  write: UnseenWrite,
  scope: SectionScope,
) {
  const { method, path, body, answer } = write
  // The leading slash makes the first part empty: `/sections/a/duplicate` gives `sections`, `a`
  // and `duplicate`, while `/sections` leaves `id` undefined.
  const [, resource, id, action] = path.split('/')
  if (resource !== 'sections') return sections
  // Once the server has answered, the entered fields are no longer passed on to `createdRow`.
  const withNew = (entered: Partial<ContentSection>) => [
    ...sections,
    ...createdRow(sections, write, answer ? {} : entered),
  ]

  if (!id) {
    const entered = body as NewContentSection
    // The subscriber must match in every scope, the page only where the scope names one. With page
    // `farm_files`, farm 7 and `includeGlobal`, a section for `farm_files_7` belongs here and one
    // for `farm_files_8` doesn't.
    const isHere =
      entered.subscription_id === scope.subscriptionId &&
      (!scope.page || keysOf(scope).includes(entered.page_target))
    return isHere ? withNew(entered) : sections
  }
  if (id === 'reorder') {
    const { items } = body as { items: SectionPosition[] }
    // Sections that the server doesn't have yet sort behind all the others; among themselves they
    // keep their order, since the sort is stable.
    const positionOf = (place: Waiting<SectionPosition>) =>
      isOnServer(place) ? place.position : Number.MAX_SAFE_INTEGER
    return sections
      .map((section) => ({ ...section, ...items.find((item) => item.id === section.id) }))
      .sort((one, other) => positionOf(one) - positionOf(other))
  }

  const written = sections.find((section) => section.id === id)
  if (!written) return sections
  if (action === 'duplicate') return withNew(written)
  if (method === 'DELETE') return sections.filter((section) => section !== written)
  return sections.map((section) =>
    section === written ? withChange(section, write, body as Partial<ContentSection>) : section,
  )
}

/**
 * `storedIn` names the list and the id under which the stored section is found: page `farms` gives
 * `/sections?page=farms`, no page gives plain `/sections`.
 */
const changeSection = ({ id, changes, page }: Change) =>
  apiPatch<ContentSection>(`/sections/${id}`, changes, {
    storedIn: { path: sectionsPath({ page }), id },
  })

/** The editors' writes. Every list of sections shows them by itself. */
export function useSectionWrites() {
  // `record` names the section that a write is about by its id; a reorder concerns several and
  // uses the JSON of its items instead.
  const updateSection = useWrite(changeSection, { record: ({ id }) => id, fallback: 'فشل الحفظ' })
  return {
    updateSection,
    toggleVisibility: (id: string, visible: boolean) =>
      updateSection.run({ id, changes: { is_visible: visible } }),
    // No list would show a section made for a subscriber while it waits on the phone.
    createSection: useWrite(
      (fields: NewContentSection) =>
        apiPost<ContentSection>('/sections', fields, { queue: !fields.subscription_id }),
      { fallback: 'فشل الحفظ' },
    ),
    duplicateSection: useWrite(
      (id: string) => apiPost<ContentSection>(`/sections/${id}/duplicate`, {}),
      { record: (id) => id },
    ),
    deleteSection: useWrite(
      (id: string) => apiDelete(`/sections/${id}`, undefined, { queue: false }),
      { record: (id) => id },
    ),
    reorderSections: useWrite(
      (items: SectionPosition[]) => apiPost('/sections/reorder', { items }),
      {
        record: JSON.stringify,
      },
    ),
  }
}
