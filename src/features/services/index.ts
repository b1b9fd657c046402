export {
  type AgriculturalService,
  completionSheetOf,
  SERVICE_STATUS_CONFIG,
  useServices,
  useServiceWrites,
  withWaitingService,
} from './service'
