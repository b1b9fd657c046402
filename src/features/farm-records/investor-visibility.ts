import type { IconName } from '@/ui/icon'

/** The sections of a farm that its investor may be allowed to see. */
export const INVESTOR_VISIBILITY_ITEMS: { key: string; label: string; icon: IconName }[] = [
  { key: 'projects', label: 'المشاريع', icon: 'layers' },
  { key: 'production', label: 'الإنتاج', icon: 'package' },
  { key: 'tasks', label: 'المهام', icon: 'check-square' },
  { key: 'care_plan', label: 'برنامج الرعاية', icon: 'repeat' },
  { key: 'phases', label: 'مراحل التأسيس', icon: 'activity' },
  { key: 'documents', label: 'الصور والوثائق', icon: 'image' },
  { key: 'requests', label: 'الطلبات', icon: 'message-square' },
  { key: 'equipment', label: 'المعدات', icon: 'package' },
]

/** A section is visible until somebody hides it. */
export const DEFAULT_INVESTOR_VISIBILITY: Record<string, boolean> = Object.fromEntries(
  INVESTOR_VISIBILITY_ITEMS.map(({ key }) => [key, true]),
)
