import { prepareServer } from './local-server'

// Before the tests, while the machine is quiet: else the first of them spend their time waiting for it.
prepareServer()
