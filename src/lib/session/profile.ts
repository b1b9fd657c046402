import type { Role } from '@/lib/roles'

/** The signed-in person's row of `profiles`. */
export type Profile = {
  id: string
  full_name: string
  email: string | null
  phone: string | null
  avatar_url: string | null
  role: Role | null
  branch_id: string | null
  subscription_id: string | null
  /** Modules chosen for this person alone; null for those of the role. */
  custom_modules: string[] | null
  is_active: boolean | null
  updated_at: string | null
}
