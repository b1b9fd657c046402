/** What Jest tells a worker that has nothing left to do. */
const END = 2

process.on('message', (message) => {
  if (Array.isArray(message) && message[0] === END) process.exit(0)
})
