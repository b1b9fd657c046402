/*
 * Names refused records and steps by the path they were sent to, and lists the components that
 * reopen them.
 */
import type { RefusedArea } from '@/ui/forms/refused-area'
import { RefusedHerdSale } from './herd/refused-herd-sale'
import { RefusedRegisterEntry } from './refused-register-entry'

/**
 * `RefusedRegisterEntry` matches only the paths that end in `mothers` or `births`, not the weights
 * below them.
 */
export const refused: RefusedArea = {
  forms: [RefusedRegisterEntry, RefusedHerdSale],
  records: {
    '/farms/*/projects/*/mothers': 'حيوان',
    '/farms/*/projects/*/births': 'مولود',
    '/farms/*/projects/*/mothers/*/weights': 'وزن',
    '/farms/*/projects/*/births/*/weights': 'وزن',
    '/farms/*/projects/*/livestock-sale': 'بيع مواشٍ',
  },
  steps: { '/farms/*/projects/*/births/*/transfer': 'نقل مولود إلى سجل القطيع' },
}
