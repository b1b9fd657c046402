export { companySettings } from './company-settings'
export { offers } from './offers'
export { templates } from './templates'
