export { type CompanySettings, documentColor, layoutOf } from './company-settings'
export { withFont } from './document-font'
export {
  typedText,
  documentPage,
  letterhead,
  logoImage,
  PAGE_WIDTH,
  totalsBox,
} from './document-page'
export { exportDocument, type PrintedDocument } from './export-document'
export { readLogo } from './logo'
export { PrintedText } from './printed-text'
export { type LastKnownSettings, useCompanySettings } from './use-company-settings'
