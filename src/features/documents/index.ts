export { type CompanySettings, documentColor, layoutOf } from './company-settings'
export { companyText, documentPage, letterhead, logoImage, totalsBox } from './document-page'
export { exportDocument, type PrintedDocument } from './export-document'
export { useCompanySettings } from './use-company-settings'
