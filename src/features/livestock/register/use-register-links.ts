import { useState } from 'react'

export type RegisterId = 'males' | 'mothers' | 'births'

/** Links from a mother to her births and back, for a page that shows one register at a time. */
export function useRegisterLinks(showRegister: (id: RegisterId) => void) {
  const [filterMother, setFilterMother] = useState<{ id: string; label: string }>()
  const [highlightMotherId, setHighlightMotherId] = useState<string>()
  return {
    filterMother,
    highlightMotherId,
    onViewBirths: (id: string, label: string) => {
      setFilterMother({ id, label })
      setHighlightMotherId(undefined)
      showRegister('births')
    },
    onViewMother: (id: string) => {
      setFilterMother(undefined)
      setHighlightMotherId(id)
      showRegister('mothers')
    },
    onClearFilter: () => setFilterMother(undefined),
    onClearHighlight: () => setHighlightMotherId(undefined),
  }
}

export type RegisterLinks = ReturnType<typeof useRegisterLinks>
