import { apiGet, apiGetFast } from '@/lib/api'
import { useRecord, type Waiting, type UnseenWrite, WEEK, withChange } from '@/lib/records'
import type { CompanySettings } from './company-settings'

export const SETTINGS_PATH = '/company-settings'

/** A company that has stored nothing has empty settings. */
const readCompanySettings = async () => (await apiGet<CompanySettings | null>(SETTINGS_PATH)) ?? {}

/** The settings that a screen has read before; undefined until then. */
export type LastKnownSettings = Waiting<CompanySettings> | undefined

/**
 * The current settings, because a screen may have read its own hours ago. Returns `lastKnown` if
 * there is no quick answer, or if a change of this phone is still waiting.
 */
export async function readSettingsNow(lastKnown: LastKnownSettings): Promise<CompanySettings> {
  if (!lastKnown) return readCompanySettings()
  if (lastKnown.waiting) return lastKnown
  return apiGetFast<CompanySettings | null>(SETTINGS_PATH).then(
    (settings) => settings ?? {},
    () => lastKnown,
  )
}

const withWaitingSettings = (settings: Waiting<CompanySettings>, write: UnseenWrite) =>
  write.path === SETTINGS_PATH
    ? withChange(settings, write, write.body as CompanySettings)
    : settings

/** Read at each visit, but not after other writes. `settings` is undefined until they are known. */
export function useCompanySettings({ enabled = true } = {}) {
  const { data, ...state } = useRecord<Waiting<CompanySettings>>({
    key: [SETTINGS_PATH],
    read: readCompanySettings,
    enabled,
    noReloadAfterWrites: true,
    everyVisit: true,
    offlineCopy: { key: 'company_settings', seconds: WEEK },
    applyWrite: withWaitingSettings,
  })
  return { ...state, settings: data }
}
