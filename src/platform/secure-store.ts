import * as SecureStore from 'expo-secure-store'
import { rememberedStore } from './remembered-store'
import { splitStore } from './split-store'

/** The phone's encrypted store, for tokens and whatever else must not lie in the clear. */
export const secureStore = rememberedStore(
  splitStore({
    getItem: (key) => SecureStore.getItemAsync(key),
    setItem: (key, value) => SecureStore.setItemAsync(key, value),
    removeItem: (key) => SecureStore.deleteItemAsync(key),
  }),
)
