/*
 * Runs the bulk fillings of the areas one by one against an open database, each in a transaction
 * of its own. A table in a separate schema records the name of each filling that was committed, so
 * a second run adds only what is new or failed before.
 */
import type { PGlite, Transaction } from '@electric-sql/pglite'
import { fillArchive } from './archive'
import { fillWithAssets } from './assets'
import { fillWithContracts } from './contracts'
import { fillWithCustomers } from './customers'
import { fillConversations } from './assistant'
import { fillWithFiles } from './content'
import { fillDailyRecords } from './daily'
import { fillPhasePhotos } from './establishment'
import { fillInvestorRequests } from './investors'
import { fillBirths } from './livestock'
import { fillWithFarms } from './many-farms'
import { fillWithOffers } from './offers'
import { fillMessages } from './messages'
import { fillWithEmployees } from './people'
import { fillWithOpportunities } from './sales'
import { fillWithSubscribers } from './subscribers'
import { fillWithWork } from './work'
import { fillEmployeePortal } from './employee-portal'

/** What each area adds, in this order, to measure its slowest screens. */
const fillings: Record<string, (db: Transaction) => Promise<unknown>> = {
  // The keys are also the names stored in seed.fillings, so renaming one makes its filling run
  // again on a database that already has it.
  farms: (db) => fillWithFarms(db, 5000),
  'phase photos': fillPhasePhotos,
  employees: fillWithEmployees,
  customers: fillWithCustomers,
  opportunities: fillWithOpportunities,
  assets: (db) => fillWithAssets(db, 2000),
  'daily records': fillDailyRecords,
  births: fillBirths,
  conversations: fillConversations,
  offers: fillWithOffers,
  'investor requests': fillInvestorRequests,
  work: fillWithWork,
  'employee portal': fillEmployeePortal,
  messages: fillMessages,
  files: (db) => fillWithFiles(db, 3000),
  contracts: fillWithContracts,
  subscribers: fillWithSubscribers,
  archive: fillArchive,
}

/** Makes the company large. Each filling is added once: the database keeps the names of those it has. */
export async function fillLarge(sql: PGlite) {
  await sql.exec(`create schema if not exists seed;
    create table if not exists seed.fillings (name text primary key)`)
  // One transaction per filling keeps its name and its rows together: if it throws, both are
  // rolled back and the next run tries it again, while earlier fillings stay.
  for (const [name, fill] of Object.entries(fillings))
    await sql.transaction(async (db) => {
      const noted = await db.query(`insert into seed.fillings values ($1) on conflict do nothing`, [
        name,
      ])
      // No affected row means the name was already there. This return leaves only the callback,
      // and the loop goes on with the next filling.
      if (!noted.affectedRows) return
      console.log(`Filling the company: ${name} …`)
      await fill(db)
      // Refreshes the planner's statistics, which would otherwise still describe the smaller
      // tables.
      await db.exec('analyze')
    })
}
