import type { Post } from '../../../src/platform/post-with-progress'

/** The test's `fetch` gets `moved` with the request, and calls it while the body is sent. */
export async function postWithProgress(url: string, post: Post, moved: () => void) {
  const answer = await fetch(url, { ...post, method: 'POST', moved } as RequestInit)
  return { status: answer.status, text: await answer.text() }
}
