/*
 * Holds back the answer to a search on a scrolled list of employees, and checks the page before
 * and after the answer.
 */
import { button } from './steps/controls'
import { expect, test } from './steps/own-server'
import { signIn } from './steps/sign-in'

test('a list keeps its cards while a search is under way, and then starts at the top', async ({
  page,
}) => {
  await signIn(page, 'admin')
  await page.goto('/employees')
  const cards = page.getByRole('button', { name: /^تعديل/ })
  await cards.nth(2).waitFor()
  // Found by its name, because a scrolled list has another order in the page than on the screen.
  const top = button(page, (await cards.first().getAttribute('aria-label'))!)
  await page.mouse.move(180, 500)
  await page.mouse.wheel(0, 600)
  await expect(top).not.toBeInViewport()
  const search = /imatch|search=/
  // Resolves with a function that lets the held request go on. The search for 0 has to find the
  // first card too, since it is expected back in view.
  const asked = new Promise<() => void>((held) => {
    void page.route(search, (route) => held(() => void route.continue()), { times: 1 })
  })
  await page.getByPlaceholder(/بحث/).fill('0')
  const answer = await asked
  await expect(cards.nth(2)).toBeVisible()
  answer()
  await expect(page.getByRole('progressbar')).toHaveCount(0)
  await expect(top).toBeInViewport()
})
