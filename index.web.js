import 'expo-router/entry'

/**
 * Never called: naming these routes here puts them into the page's own bundle, so that the first
 * screen is there without a further request. Every other route is loaded when it is asked for.
 */
export const firstRoutes = () => [
  require('./src/app/_layout'),
  require('./src/app/index'),
  require('./src/app/login'),
  require('./src/app/(app)/_layout'),
  require('./src/app/(app)/sections/_layout'),
  require('./src/app/(tabs)/_layout'),
]

// Code that later screens share is loaded with the first of them. `scripts/build-app.mjs` names it
// in this tag, instead of a script that would delay the first screen.
const sharedCode = document.querySelector('meta[name="shared-code"]')?.content
if (sharedCode) {
  const load = globalThis.__loadBundleAsync
  // One after the other: a screen that came before the shared code would count as loaded, and fail.
  globalThis.__loadBundleAsync = (path) => load(sharedCode).then(() => load(path))
}
