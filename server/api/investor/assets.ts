import { Hono } from 'hono'
import { assetKind } from '../assets'
import type { Env } from '../request/context'
import { equipmentKind } from '../farms/equipment'
import { type Fields, readAll } from '../records/records'
import { type OwnFarm, readOwnFarms } from './own-farms'

/** The things that stand on these farms, each with its farm. */
function standingOn(farms: OwnFarm[], things: Fields[]) {
  const byId = new Map<unknown, OwnFarm>(farms.map((farm) => [farm.id, farm]))
  return things.flatMap((thing) => {
    const farm = byId.get(thing.farm_id)
    return farm ? [{ ...thing, farms: { name: farm.name } }] : []
  })
}

export const investorAssets = new Hono<Env>().get('/', async (context) => {
  const farms = await readOwnFarms(context)
  return context.json({
    data: standingOn(farms, await readAll(context, assetKind)),
    farm_equipment: standingOn(farms, await readAll(context, equipmentKind)),
  })
})
