export { FarmEquipmentSection } from './farm-equipment-section'
