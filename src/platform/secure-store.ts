import { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store'
import { rememberedStore } from './remembered-store'

/** The phone's encrypted store, for tokens and other secrets. */
export const secureStore = rememberedStore({
  getItem: (key) => getItemAsync(key),
  setItem: (key, value) => setItemAsync(key, value),
  removeItem: (key) => deleteItemAsync(key),
})
