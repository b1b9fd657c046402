import { apiGet } from '@/lib/api'
import { useRecord, type Waiting, type WaitingWrite, WEEK, withChange } from '@/lib/records'
import type { CompanySettings } from './company-settings'

export const SETTINGS_PATH = '/company-settings'

/** A company that has stored nothing has empty settings. */
export const readCompanySettings = async () =>
  (await apiGet<CompanySettings | null>(SETTINGS_PATH)) ?? {}

const withWaitingSettings = (settings: Waiting<CompanySettings>, write: WaitingWrite) =>
  write.path === SETTINGS_PATH
    ? withChange(settings, write, write.body as CompanySettings)
    : settings

/** Read at each visit, and not for other writes. `settings` is undefined while they are unknown. */
export function useCompanySettings({ enabled = true } = {}) {
  const { data, ...state } = useRecord<Waiting<CompanySettings>>({
    key: [SETTINGS_PATH],
    read: readCompanySettings,
    enabled,
    lasting: true,
    everyVisit: true,
    offlineCopy: { key: 'company_settings', seconds: WEEK },
    waiting: withWaitingSettings,
  })
  return { ...state, settings: data }
}
