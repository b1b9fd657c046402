/** What every demonstration account signs in with. */
export const DEMO_PASSWORD = process.env.DEMO_PASSWORD || 'tarvio-demo'
