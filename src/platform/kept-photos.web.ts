import type { PickedFile } from './pickers'

/** A page has its photos in memory. Their addresses lack their names, so these are added. */
export const keepPhoto = async (
  { uri, name }: Pick<PickedFile, 'uri' | 'name'>,
  _account: string,
) => `${uri}#${encodeURIComponent(name)}`

export const deletePhoto = (address: string) => URL.revokeObjectURL(address.split('#')[0]!)

export const deleteOtherPhotos = (_account: string, _needed: readonly string[]) => {}

/** The page stays while the camera is open. */
export const readPendingPhoto = async (_since: number): Promise<string | null> => null
