import { ctx } from 'expo-router/_ctx'
import { whenIdle } from './idle'

/**
 * The browser fetches a screen at its first visit. Fetched ahead, one by one and while nothing else
 * is to be done, they open without a connection too.
 */
export async function fetchScreens() {
  for (const screen of ctx.keys()) {
    await new Promise<void>((idle) => whenIdle(idle))
    await ctx(screen)
  }
}
