/** Aborted requests raise a `DOMException`, which some phone runtimes lack. */
class DOMExceptionPolyfill extends Error {
  static readonly ABORT_ERR = 20
  readonly code: number

  constructor(message = '', name = 'Error') {
    super(message)
    this.name = name
    this.code = name === 'AbortError' ? DOMExceptionPolyfill.ABORT_ERR : 0
  }
}

const runtime = globalThis as { DOMException?: unknown }
runtime.DOMException ??= DOMExceptionPolyfill
