import { NotBuiltYet } from '@/ui/not-built-yet'

export function ProfileScreen() {
  return <NotBuiltYet />
}
