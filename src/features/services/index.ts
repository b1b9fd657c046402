export {
  type AgriculturalService,
  SERVICE_STATUS_CONFIG,
  servicePhotoFolder,
  useServices,
  useServiceWrites,
  withWaitingService,
} from './service'
