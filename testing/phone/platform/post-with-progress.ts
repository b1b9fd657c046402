import type { Post } from '../../../src/platform/post-with-progress'

/** The test's `fetch` gets `moved` beside the request, to call as the body leaves. */
export async function postWithProgress(url: string, post: Post, moved: () => void) {
  const answer = await fetch(url, { ...post, method: 'POST', moved } as RequestInit)
  return { status: answer.status, text: await answer.text() }
}
