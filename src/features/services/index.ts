export {
  type AgriculturalService,
  SERVICE_STATUS_CONFIG,
  SERVICE_TYPE_LABELS,
  servicePhotoFolder,
  useServices,
  useServiceWrites,
  withWaitingService,
} from './service'
