export type Post = { body?: string; headers: Record<string, string>; signal: AbortSignal }

/** Posts a large body, and calls `moved` whenever a part of it was sent, which `fetch` can't. */
export const postWithProgress = (url: string, { body, headers, signal }: Post, moved: () => void) =>
  new Promise<{ status: number; text: string }>((resolve, reject) => {
    const request = new XMLHttpRequest()
    request.open('POST', url)
    for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
    request.upload.onprogress = moved
    request.onerror = () => reject(new Error('Network request failed'))
    request.onload = () => {
      // `XMLHttpRequest` follows every redirect, so one can only be refused afterwards.
      if (request.responseURL !== new URL(url).href) reject(new Error('Redirected'))
      else resolve({ status: request.status, text: request.responseText })
    }
    signal.addEventListener('abort', () => request.abort())
    request.send(body)
  })
