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

// What later screens share comes with the first of them: `scripts/build-app.mjs` names it here in
// place of a script that everybody would wait for.
const sharedCode = document.querySelector('meta[name="shared-code"]')?.content
if (sharedCode) {
  const load = globalThis.__loadBundleAsync
  // Not side by side: a screen that came first would count as loaded, and fail for what it lacks.
  globalThis.__loadBundleAsync = (path) => load(sharedCode).then(() => load(path))
}
