import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect } from 'react'
import { useAccount } from '../records/use-account'
import { reloadOnInvalidation } from './invalidation'
import type { FarmFlowType } from './page-keys'
import { createSectionList } from './section-list'
import { useHolder } from './use-holder'

type Options = {
  /** With a farm or a flow type: the page's sections for all of them join in. */
  includeGlobal?: boolean
  farmFlowType?: FarmFlowType
}

/**
 * The content sections of a page, hidden ones included, with the writes to them. They load when
 * first shown, whenever the screen comes back into view and after every change of a section.
 */
export function useAppSections(
  page?: string,
  farmId?: string,
  { includeGlobal, farmFlowType }: Options = {},
) {
  const scope = { page, farmId, includeGlobal, farmFlowType }
  const id = JSON.stringify([useAccount(), scope])
  const [list, shown] = useHolder(id, () => createSectionList(scope))

  useEffect(() => {
    void list.refresh()
    return reloadOnInvalidation(list.reload)
  }, [list])

  // The router runs this anew for every new function, so it must stay the same for one list.
  useFocusEffect(useCallback(() => void list.refresh(), [list]))

  const { state: _, reload: __, ...operations } = list
  return { ...shown, ...operations }
}
