/*
 * Answers with the assets and the equipment on the caller's own farms. Both lists come from
 * readAll and are matched by `farm_id` with what readOwnFarms returns; things on another farm, or
 * on none, drop out.
 */
import { Hono } from 'hono'
import { assetKind } from '../assets'
import type { Env } from '../request/context'
import { equipmentKind } from '../farms/equipment'
import { type Fields, readAll } from '../records/records'
import { type OwnFarm, readOwnFarms } from './own-farms'

/** The things on these farms, each with its farm's name. */
function thingsOn(farms: OwnFarm[], things: Fields[]) {
  const byId = new Map<unknown, OwnFarm>(farms.map((farm) => [farm.id, farm]))
  // An empty array removes the thing from the result.
  return things.flatMap((thing) => {
    const farm = byId.get(thing.farm_id)
    return farm ? [{ ...thing, farms: { name: farm.name } }] : []
  })
}

export const investorAssets = new Hono<Env>().get('/', async (context) => {
  const farms = await readOwnFarms(context)
  return context.json({
    data: thingsOn(farms, await readAll(context, assetKind)),
    farm_equipment: thingsOn(farms, await readAll(context, equipmentKind)),
  })
})
