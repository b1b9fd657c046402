export {
  type Asset,
  ASSET_STATUS_CONFIG,
  ASSET_TYPE_LABELS,
  assetKind,
  assetMaintenanceKind,
  isMaintenanceDue,
  useAssetDetail,
} from './asset'
