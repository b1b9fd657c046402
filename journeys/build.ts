/** Builds the app for the browser if its sources have changed, and sets its folder for the servers. */
export default async function build() {
  const { buildApp } = await import('../scripts/build-app.mjs')
  process.env.APP_FOLDER = buildApp()
}
