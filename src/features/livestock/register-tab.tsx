/*
 * Picks the list for one register; females and males share a component and differ by `gender`, and
 * only males get no links.
 */
import { AnimalsRecordTab } from './animals/animals-record-tab'
import { BirthsRecordTab } from './births/births-record-tab'
import type { RegisterProject } from './registers'
import type { RegisterId, RegisterLinks } from './register/use-register-links'

type RegisterTabProps = {
  register: RegisterId
  project: RegisterProject
  currency?: string | null
  canEdit: boolean
  links: RegisterLinks
}

/** One of a herd's three registers. It scrolls by itself. */
export function RegisterTab({ register, links, ...herd }: RegisterTabProps) {
  // The two keys differ, so React mounts a new list between males and females and no state carries
  // over.
  if (register === 'males') return <AnimalsRecordTab key="male" gender="male" {...herd} />
  if (register === 'mothers')
    return <AnimalsRecordTab key="female" gender="female" {...herd} {...links} />
  return <BirthsRecordTab {...herd} {...links} />
}
