/**
 * What a phone keeps while the app is closed. It lives beside the modules, so that a test can start
 * the app anew with `jest.resetModules()` and find it again.
 */
export function phoneMemory<T>(name: string, empty: () => T): T {
  const memory = globalThis as unknown as Record<string, T | undefined>
  return (memory[`phone memory: ${name}`] ??= empty())
}
