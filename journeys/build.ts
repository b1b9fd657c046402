/** Builds the app for the browser, when its sources changed, and names it to the servers. */
export default async function build() {
  const { buildApp } = await import('../scripts/build-app.mjs')
  process.env.APP_FOLDER = buildApp()
}
