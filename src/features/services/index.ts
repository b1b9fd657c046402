export { SERVICE_TYPE_LABELS } from '@/lib/work-types'
export {
  type AgriculturalService,
  SERVICE_STATUS_CONFIG,
  servicePhotoFolder,
  useServices,
  useServiceWrites,
  withWaitingService,
} from './service'
