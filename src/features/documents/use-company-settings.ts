import { apiGet, apiGetFast } from '@/lib/api'
import { useRecord, type Waiting, type UnseenWrite, WEEK, withChange } from '@/lib/records'
import type { CompanySettings } from './company-settings'

export const SETTINGS_PATH = '/company-settings'

/** A company that has stored nothing has empty settings. */
const readCompanySettings = async () => (await apiGet<CompanySettings | null>(SETTINGS_PATH)) ?? {}

/** What a screen holds: undefined while it is unknown. */
export type LastKnownSettings = Waiting<CompanySettings> | undefined

/**
 * The settings as they are at this moment, since a screen may hold them for hours; the held ones
 * where there is no answer soon, and where the server has yet to get a change of this phone.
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

/** Read at each visit, and not for other writes. `settings` is undefined while they are unknown. */
export function useCompanySettings({ enabled = true } = {}) {
  const { data, ...state } = useRecord<Waiting<CompanySettings>>({
    key: [SETTINGS_PATH],
    read: readCompanySettings,
    enabled,
    readOnce: true,
    everyVisit: true,
    offlineCopy: { key: 'company_settings', seconds: WEEK },
    applyWrite: withWaitingSettings,
  })
  return { ...state, settings: data }
}
