/*
 * Keeps the sections of one scope in a held state: loads them from the server, and lets writes
 * through to the list only after their request has resolved. A write that fails rejects before
 * `show` is reached, so the list stays as it was. Each successful write ends in `show`, which also
 * calls the invalidation and announces the change. Loads never overlap; a change that arrives
 * during one makes it repeat.
 */
import { currentAccount } from '../account'
import { apiDelete, apiGet, apiPatch, apiPost, isQueued } from '../api'
import { emitDataChanged } from '../data-changes'
import { extractError } from '../errors'
import { heldState } from '../held-state'
import { dlog } from '../log'
import type { ContentSection, NewContentSection } from './content-section'
import { invalidateAllSections } from './invalidation'
import { arrangeSections, type SectionScope, sectionsPath } from './page-keys'

type Shown = { sections: ContentSection[]; loading: boolean; error: string | null }

const byPosition = (a: ContentSection, b: ContentSection) => a.position - b.position

/** The sections of one scope, and the writes to them. */
export function createSectionList(scope: SectionScope) {
  const page = scope.page ?? null
  const state = heldState<Shown>({ sections: [], loading: false, error: null })
  let loaded = false
  let running = false
  let changedMeanwhile = false

  const refresh = async (): Promise<void> => {
    if (!state.isFollowed() || !currentAccount()) return
    if (running) {
      dlog('SECTIONS_FETCH_DUPLICATE_PREVENTED', { page })
      return
    }
    running = true
    // Later loads leave `loading` untouched at the start, so the sections already held stay in
    // view without a loading state.
    if (!loaded) state.change({ loading: true, error: null })
    dlog('SECTIONS_FETCH_START', { page })
    try {
      const received = await apiGet<ContentSection[]>(sectionsPath(scope))
      loaded = true
      state.change({ sections: arrangeSections(received, scope) })
    } catch (failure) {
      const error = extractError(failure, 'خطأ في تحميل الأقسام')
      dlog('SECTIONS_FETCH_ERROR', {
        page,
        err: failure instanceof Error ? failure.message : error,
      })
      // After one successful load, a failed one keeps the old sections and reports no error.
      if (!loaded) state.change({ sections: [], error })
    }
    running = false
    state.change({ loading: false })
    dlog('SECTIONS_FETCH_DONE', { page })
    if (changedMeanwhile) {
      // Cleared before the repeat, so that another change during it can ask for a further load.
      changedMeanwhile = false
      await refresh()
    }
  }

  /** After a change: a running load may have read the old state, so one more follows it. */
  const reload = () => {
    // If no load is running, the flag stays false and `refresh` reads at once. Otherwise `refresh`
    // returns early, and the flag makes the running load read again.
    changedMeanwhile = running
    void refresh()
  }

  const show = (sections: ContentSection[]) => {
    state.change({ sections })
    invalidateAllSections()
    emitDataChanged()
  }

  /** A new section that still waits on the phone shows once the server has given it its place. */
  const showNew = (answer: Awaited<ReturnType<typeof apiPost<ContentSection>>>) => {
    const { sections } = state.get()
    show(isQueued(answer) ? sections : [...sections, answer].sort(byPosition))
    return answer
  }

  const updateSection = async (id: string, changes: Partial<NewContentSection>) => {
    const answer = await apiPatch<ContentSection>(`/sections/${id}`, changes)
    // A queued answer carries no section, so the changes are laid over the held one; otherwise the
    // server's row replaces it.
    const changed = (section: ContentSection) =>
      isQueued(answer) ? { ...section, ...changes } : answer
    show(state.get().sections.map((section) => (section.id === id ? changed(section) : section)))
    return answer
  }

  return {
    state,
    refresh,
    reload,
    updateSection,
    toggleVisibility: (id: string, visible: boolean) => updateSection(id, { is_visible: visible }),
    createSection: async (fields: NewContentSection) =>
      showNew(await apiPost<ContentSection>('/sections', fields)),
    duplicateSection: async (id: string) =>
      showNew(await apiPost<ContentSection>(`/sections/${id}/duplicate`, {})),
    deleteSection: async (id: string) => {
      await apiDelete(`/sections/${id}`, undefined, { queue: false })
      show(state.get().sections.filter((section) => section.id !== id))
    },
    reorderSections: async (items: { id: string; position: number }[]) => {
      await apiPost('/sections/reorder', { items })
      const places = new Map(items.map(({ id, position }) => [id, position]))
      // Sections that `items` doesn't name keep their position: with a at 1 and b at 2, moving a
      // to 3 gives b, a.
      const moved = state.get().sections.map((section) => ({
        ...section,
        position: places.get(section.id) ?? section.position,
      }))
      show(moved.sort(byPosition))
    },
  }
}
