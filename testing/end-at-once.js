/** What Jest tells a worker that has nothing left to do. */
const END = 2

process.on('message', (message) => {
  // Leaving the memory to the system takes a moment, freeing it piece by piece half a second.
  if (Array.isArray(message) && message[0] === END) process.kill(process.pid, 'SIGKILL')
})
