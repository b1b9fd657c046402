/** A page is always the newest one that the server has; there is nothing to fetch or apply. */
export const runningUpdate: Record<'id' | 'runtimeVersion' | 'channel', string | null> = {
  id: null,
  runtimeVersion: null,
  channel: null,
}

export const checkForUpdate = async () => false

export const downloadUpdate = async (): Promise<string | null> => null
