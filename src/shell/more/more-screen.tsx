import { NotBuiltYet } from '@/ui/not-built-yet'

export function MoreScreen() {
  return <NotBuiltYet />
}
