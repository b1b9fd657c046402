export { asPrinted } from './as-printed'
export { type CompanySettings, documentColor, layoutOf } from './company-settings'
export { withFont } from './document-font'
export {
  companyText,
  documentPage,
  letterhead,
  logoImage,
  PAGE_WIDTH,
  totalsBox,
} from './document-page'
export { exportDocument } from './export-document'
export { readLogo } from './logo'
export { type HeldSettings, useCompanySettings } from './use-company-settings'
