import type { PickedFile } from './pickers'

/** A page has its photos in memory, under addresses without their names. */
export const keepPhoto = async (
  { uri, name }: Pick<PickedFile, 'uri' | 'name'>,
  _account: string,
) => `${uri}#${encodeURIComponent(name)}`

export const deletePhoto = (address: string) => URL.revokeObjectURL(address.split('#')[0]!)

export const deleteOtherPhotos = (_account: string, _needed: readonly string[]) => {}

/** The page stays while the camera is open. */
export const readPendingPhoto = async (_since: number): Promise<string | null> => null
