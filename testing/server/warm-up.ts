import { prepareServer } from './local-server'

// Runs before the tests, because otherwise the first of them would use up their time waiting for this.
prepareServer()
