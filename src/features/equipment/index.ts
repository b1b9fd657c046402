export { EmployeePicker } from './employee-picker'
export { EquipmentCard, lastMaintenanceOf } from './equipment-card'
export { EQUIPMENT_STATUSES, EQUIPMENT_TYPES } from './equipment-words'
export {
  equipmentLogKind,
  type FarmEquipment,
  isMaintenanceDue,
  personOf,
  priceText,
  worthOf,
} from './farm-equipment'
export { FarmEquipmentSection } from './farm-equipment-section'
export { FarmEquipmentTab } from './farm-equipment-tab'
export { FaultReport } from './log-forms'
export { isFaultReport, MAINTENANCE_TYPE_LABELS, type MaintenanceLog } from './maintenance'
export { MaintenanceLogList } from './maintenance-log-list'
