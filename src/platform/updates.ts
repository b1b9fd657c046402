import * as Updates from 'expo-updates'

/** What runs now. Without an id it is the code built into the installed package. */
export const runningUpdate = {
  id: Updates.isEmbeddedLaunch ? null : Updates.updateId,
  runtimeVersion: Updates.runtimeVersion || null,
  channel: Updates.channel || null,
}

/** Whether the update service has something newer; a build without such a service has the newest. */
export async function checkForUpdate(): Promise<boolean> {
  return Updates.isEnabled && (await Updates.checkForUpdateAsync()).isAvailable
}

/** Fetches the newer update, which the next cold start runs. Gives its id when it names one. */
export async function downloadUpdate(): Promise<string | null> {
  const { manifest } = await Updates.fetchUpdateAsync()
  return manifest && 'id' in manifest && typeof manifest.id === 'string' ? manifest.id : null
}
