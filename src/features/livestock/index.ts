export type { BreedingAnimal } from './animals/animal'
export type { BirthRecord } from './births/birth'
export { useBirths, useBreedingAnimals } from './register/use-register'
