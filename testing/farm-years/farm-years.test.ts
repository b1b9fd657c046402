import { startLocalServer } from '../local-server'
import { signedIn } from '../signed-in'
import { deleteSection, saveSection, typePhaseCost } from './building'
import { deleteProject, typeCropCost, typeHarvest } from './crop'
import { correctDay, deleteRecord, harvest, tendHerd } from './daily-work'
import { type Farm, foundFarm } from './farm'
import * as nursery from './nursery'
import { findFaults, readCompany } from './screens'
import { enterGeneral, enterLambs, sellAnimals, sellStored } from './trade'

// It draws; here only the figures beside it count.
jest.mock('@/ui/photos/photo-strip', () => ({}))

/** `SEED=… RUNS=1 npx jest farm-years` repeats one farm. */
const FIRST_SEED = Number(process.env.SEED ?? Date.now() % 1e9)
const RUNS = Number(process.env.RUNS ?? 12)

/** What may happen on a farm. Each enters something, and what it means. */
const EVENTS: Record<string, (farm: Farm) => Promise<unknown>> = {
  'a day in the field': harvest('field'),
  'a day in the greenhouse': harvest('greenhouse'),
  'a crop’s cost': typeCropCost,
  'a crop’s harvest': typeHarvest,
  'a day with the herd': tendHerd,
  'a day in the nursery': nursery.workInNursery,
  'a corrected day': correctDay,
  'a deleted record': deleteRecord,
  'a deleted project': deleteProject,
  'a sale from the store': sellStored,
  'a sale of animals': sellAnimals,
  'lambs in the register': enterLambs,
  'an entry of the whole farm': enterGeneral,
  'new seedlings': nursery.addItem,
  'seedlings grown': nursery.growSeedlings,
  'seedlings sold': nursery.sellSeedlings,
  'a corrected item': nursery.correctItem,
  'a deleted item': nursery.deleteItem,
  'a section of the checklist': saveSection,
  'a deleted section': deleteSection,
  'a cost typed on a phase': typePhaseCost,
}

let server: Awaited<ReturnType<typeof startLocalServer>>
beforeAll(async () => {
  server = await startLocalServer()
})
afterAll(() => server.stop())

test(`every screen tells what was entered, on ${RUNS} farms from seed ${FIRST_SEED}`, async () => {
  const [admin, engineer, investor] = [
    await signedIn(server, 'admin'),
    await signedIn(server, 'engineer'),
    await signedIn(server, 'investor'),
  ]
  for (let seed = FIRST_SEED; seed < FIRST_SEED + RUNS; seed++) {
    const story: string[] = []
    const fail = (faults: string) => {
      throw new Error([`Seed ${seed}: ${faults}`, '', ...story].join('\n'))
    }
    const farm = await foundFarm(seed, [admin, engineer], investor)
    const began = await readCompany(farm)
    for (let step = farm.random.between(15, 40); step > 0; step--) {
      const name = farm.random.one(Object.keys(EVENTS))
      const told = await EVENTS[name]!(farm).catch(({ message }) => fail(`${name}: ${message}`))
      story.push(`${name}: ${JSON.stringify(told)}`)
      if (step % 10 !== 1) continue
      const faults = await findFaults(farm, began)
      if (faults.length > 0) fail(faults.join('\n'))
    }
  }
}, 1_800_000)
