import Constants, { ExecutionEnvironment } from 'expo-constants'
import { runningUpdate } from './updates'

export const appVersion: string | null = Constants.expoConfig?.version ?? null

export const runtimeVersion: string | null = runningUpdate.runtimeVersion

/** True inside Expo Go, which shows no notices of the apps that it runs. */
export const isDevelopmentHost: boolean =
  Constants.executionEnvironment === ExecutionEnvironment.StoreClient
