import WebSocket from 'ws'

// Node.js 20 has no WebSocket of its own; the phone and the browser do.
globalThis.WebSocket ??= WebSocket as unknown as typeof globalThis.WebSocket
