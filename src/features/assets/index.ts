export {
  type Asset,
  ASSET_STATUS_CONFIG,
  ASSET_TYPE_LABELS,
  assetKind,
  assetMaintenanceKind,
  investorHint,
  useAssetDetail,
} from './asset'
