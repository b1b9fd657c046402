/** A farm is either being built up or in operation. */
export type FarmType = 'manage' | 'establish'

/** Whatever else a record holds counts as a farm in operation. */
export const farmTypeOf = (flowType: string | null | undefined): FarmType =>
  flowType === 'establish' ? 'establish' : 'manage'
