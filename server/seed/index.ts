/*
 * Fills a database with the demonstration records by awaiting one seeder per area, one after
 * another, inside the single transaction it is handed. An error in one seeder rejects the whole
 * call, so the later ones do not run. The order matters where a seeder refers to rows of an
 * earlier one, because ids are worked out from names and are not passed along as return values.
 */
import type { Transaction } from '@electric-sql/pglite'
import { linkAccounts, seedAccounts } from './accounts'
import { seedActivity, seedArchived } from './archive'
import { seedAssets } from './assets'
import { seedConversations } from './assistant'
import { seedContent } from './content'
import { seedContracts } from './contracts'
import { seedCustomers } from './customers'
import { seedEquipment } from './equipment'
import { seedDaily } from './daily'
import { seedEstablishment } from './establishment'
import { seedFarms } from './farms'
import { seedInvestorRequests } from './investors'
import { seedLivestock } from './livestock'
import { seedFinance } from './finance'
import { seedMessages } from './messages'
import { seedOffers } from './offers'
import { seedPeople } from './people'
import { seedPortfolio } from './portfolio'
import { seedProjects } from './projects'
import { seedSales } from './sales'
import { seedSubscribers } from './subscribers'
import { seedWork } from './work'
import { seedNotes } from './employee-portal'

/** Demonstration data like those of a working company, and of one subscriber beside it. */
export async function seed(db: Transaction) {
  await seedAccounts(db)
  await seedPeople(db)
  await seedCustomers(db)
  await linkAccounts(db)
  await seedFarms(db)
  await seedEstablishment(db)
  await seedProjects(db)
  await seedDaily(db)
  // Livestock loads farm_projects rows by id and changes them, so those projects have to be in the
  // table by now.
  await seedLivestock(db)
  await seedPortfolio(db)
  await seedFinance(db)
  await seedWork(db)
  await seedNotes(db)
  await seedEquipment(db)
  await seedAssets(db)
  await seedContracts(db)
  await seedOffers(db)
  await seedSales(db)
  await seedInvestorRequests(db)
  await seedContent(db)
  await seedConversations(db)
  await seedMessages(db)
  await seedSubscribers(db)
  await seedArchived(db)
  await seedActivity(db)
}
