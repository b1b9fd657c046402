import AsyncStorage from '@react-native-async-storage/async-storage'

/** Short texts that outlive the app's process. Secrets go into the secure store. */
export const keyValue = {
  getItem: (key: string): Promise<string | null> => AsyncStorage.getItem(key),
  setItem: (key: string, value: string): Promise<void> => AsyncStorage.setItem(key, value),
  removeItem: (key: string): Promise<void> => AsyncStorage.removeItem(key),
}
