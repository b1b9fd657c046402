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

// The build holds back what only later screens share, until the first of them is asked for.
const shared = document.getElementById('shared-code')?.getAttribute('href')
if (shared) {
  const load = globalThis.__loadBundleAsync
  globalThis.__loadBundleAsync = (path) => load(shared).then(() => load(path))
}
