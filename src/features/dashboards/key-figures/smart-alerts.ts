/*
 * Fetches the alerts that the database function evaluate_smart_alerts reports and turns them into
 * sorted rows with an id and a known severity. The hook refreshes them every minute and is
 * disabled in support mode.
 */
import { readPages } from '@/lib/tables'
import { useRecord } from '@/lib/records'
import { getSupabase } from '@/lib/supabase'
import { useSupportMode } from '@/lib/support-mode'

type AlertRow = {
  alert_type: string
  severity?: string | null
  title: string
  description: string
  record_id?: string | null
  record_type?: string | null
}

/**
 * The intersection narrows the optional severity of a raw row to one of three values.
 */
export type SmartAlert = AlertRow & { id: string; severity: 'high' | 'medium' | 'low' }

const SEVERITIES = ['high', 'medium', 'low'] as const

/** The most severe first. A severity that is missing or unknown is low. */
export function alertsOf(rows: readonly AlertRow[]): SmartAlert[] {
  const alerts = rows.map((row, position) => ({
    ...row,
    // Several rules may report one record.
    id: `${row.alert_type}_${row.record_id ?? position}`,
    severity: SEVERITIES.find((known) => known === row.severity) ?? 'low',
  }))
  // One pass per severity, in the order of SEVERITIES; filter keeps the incoming order within
  // each.
  return SEVERITIES.flatMap((severity) => alerts.filter((alert) => alert.severity === severity))
}

/**
 * Paged reads need a fixed order, or rows could repeat or go missing between pages.
 */
const inOrder = () =>
  getSupabase().rpc('evaluate_smart_alerts').order('alert_type').order('title').order('description')

export const useSmartAlerts = () =>
  useRecord({
    key: ['smart-alerts'],
    read: async () => alertsOf(await readPages<AlertRow>(inOrder, { label: 'smart-alerts' })),
    enabled: !useSupportMode().isSupportMode,
    everyMinute: true,
    offlineCopy: { key: 'smart_alerts', seconds: 900 },
    fallback: 'خطأ في تحميل التنبيهات',
  })
