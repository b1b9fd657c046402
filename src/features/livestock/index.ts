export { useBirths, useBreedingAnimals } from './register/use-register'
export { LivestockTab } from './livestock-tab'
export { RegisterTab } from './register-tab'
export { useRegisterLinks } from './register/use-register-links'
