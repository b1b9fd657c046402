/*
 * Sets up the `contracts` routes, whose answers add the client's and the branch's name.
 */
import { recordRoutes } from './record-routes'

export const contracts = recordRoutes({
  table: 'contracts',
  list: 'whole',
  answer: `contracts.*, (select full_name from customers where id = client_id) as client_name,
    (select name from branches where id = contracts.branch_id) as branch_name`,
})
