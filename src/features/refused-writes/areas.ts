/*
 * Gathers the `refused` export of ten feature folders, each renamed after its folder because they
 * share one name; a further area needs both an import and an entry in the array.
 */
import { refused as assets } from '../assets/refused'
import { refused as branches } from '../branches/refused'
import { refused as care } from '../care/refused'
import { refused as employees } from '../employees/refused'
import { refused as farms } from '../farms/refused'
import { refused as livestock } from '../livestock/refused'
import { refused as projects } from '../projects/refused'
import { refused as services } from '../services/refused'
import { refused as tasks } from '../tasks/refused'
import { refused as workspace } from '../workspace/refused'

export const AREAS = [
  assets,
  branches,
  care,
  employees,
  farms,
  livestock,
  projects,
  services,
  tasks,
  workspace,
]
