/*
 * Checks that farms entered over a failing connection are booked once, or else are listed as
 * refused or perhaps booked. The `phone` fixture runs a browser whose data folder outlives a
 * restart, so changes that wait to be sent are still there afterwards. The journeys disturb the
 * traffic by answering saves themselves, going offline, ending the session or ending the app, and
 * then count the farms on the server. Both `restart` and the journey with two tabs replace
 * `phone.page`, so a page taken from the object earlier may no longer be the one in use.
 */
import type { BrowserContext, Page, Route } from '@playwright/test'
import { answerDialog, button, endRoutes, loseAnswer } from './steps/controls'
import { expect, test as base } from './steps/own-server'
import { createManagedFarm, openFarm } from './steps/set-up'
import { signIn } from './steps/sign-in'

/** The app in a browser that keeps its data, as a phone does, with the list of farms open. */
type Phone = {
  /**
   * Replaced by `restart`, after which the earlier page is closed. Read it from the object again
   * instead of keeping a copy.
   */
  page: Page
  /** Ends the app without warning and starts it again. */
  restart: () => Promise<void>
  /** How many new farms the server has answered as booked, repeats included. */
  bookings: number
  /** How many farms on the server have this text in their name. */
  countOnServer: (name: string) => Promise<number>
}

const ACCOUNT = 'farm_manager'

const test = base.extend<{ phone: Phone }>({
  phone: async ({ playwright, launchOptions, baseURL, locale, viewport }, provide, info) => {
    let context!: BrowserContext
    // Holds the header last seen on the app's own farm requests, so that `countOnServer` asks with
    // the session in use, also after a new sign-in.
    let authorization = ''
    const start = async () => {
      const options = { ...launchOptions, baseURL, locale, viewport }
      // The folder belongs to the running test: a second start finds the data of the first, while
      // another test begins with an empty one.
      context = await playwright.chromium.launchPersistentContext(info.outputPath('data'), options)
      context.on('request', (request) => {
        if (request.url().includes('/api/farms')) authorization = request.headers().authorization!
      })
      context.on('response', (response) => {
        const isSave = response.request().method() === 'POST' && response.url().endsWith('/farms')
        // `phone` does not exist yet when `start` runs for the first time. That works because no
        // save can be answered before the sign-in further down.
        if (isSave && response.ok()) phone.bookings += 1
      })
      // A persistent context opens with a page of its own, so none has to be created.
      return context.pages()[0]!
    }
    const phone: Phone = {
      page: await start(),
      bookings: 0,
      async restart() {
        await context.close()
        phone.page = await start()
        await phone.page.goto('/farms')
      },
      // Requests made through the context pass by the routes set on a page, so the count is the
      // server's even while saves are intercepted. An answer without `data` gives undefined, which
      // equals no count and lets a poll go on.
      async countOnServer(search) {
        const request = { params: { search }, headers: { authorization } }
        const { data } = await (await context.request.get('/api/farms', request)).json()
        return data?.length
      },
    }
    await signIn(phone.page, ACCOUNT)
    await phone.page.getByRole('tab', { name: 'المزارع والمشاريع' }).click()
    await provide(phone)
    // `context` is the one from the latest start, so this ends the browser in use and not one that
    // a restart has already closed.
    await Promise.all(context.pages().map(endRoutes))
    await context.close()
  },
})

/**
 * The code defaults to the name, so farms with different names do not clash. The form is left at
 * the step with the save button, which lets a journey disturb something before it saves.
 */
async function fillFarm(page: Page, name: string, code = name) {
  await button(page, 'إضافة').click()
  await page.getByRole('button', { name: 'تأسيس مزرعة' }).click()
  await page.getByLabel('رقم المزرعة').fill(code)
  await page.getByLabel('اسم المزرعة').fill(name)
  await button(page, 'التالي').click()
}

/**
 * The confirmation also appears offline, when the farm is merely waiting, so passing here does not
 * prove that the server has booked it.
 */
async function saveFarm(page: Page) {
  await button(page, 'حفظ المزرعة').click()
  await page.getByRole('alertdialog', { name: 'تم' }).getByRole('button').click()
  await expect(page.getByRole('dialog')).toBeHidden()
}

async function enterFarm(page: Page, name: string, code?: string) {
  await fillFarm(page, name, code)
  await saveFarm(page)
}

/** Answers new farms in the server's place, and counts them. */
async function interceptSaves(page: Page, answer: (route: Route) => unknown) {
  let tries = 0
  await page.route('**/api/farms', (route) => {
    // Reading the list uses the same address, and has to go on to the server.
    if (route.request().method() !== 'POST') return route.fallback()
    // Counted before `answer` runs, so that the callback can read the number of its own try,
    // starting at 1.
    tries += 1
    return answer(route)
  })
  // A function, because a plain number would stay at the 0 it had when the route was set.
  return () => tries
}

/** Loses the connection and finds it again, so that the phone sends what waits. */
async function reconnect(page: Page) {
  await page.context().setOffline(true)
  // Waits until the app has noticed the loss. If the connection came back sooner, the app might
  // see no change and send nothing.
  await expect(page.getByText(/^غير متصل/)).toBeVisible()
  await page.context().setOffline(false)
}

/**
 * Counts twice on purpose. The first poll waits for the arrival, the next check for an empty
 * queue, and the last count catches a repeat booked in between, which would make 2 of an expected
 * 1.
 */
async function expectArrived({ page, countOnServer }: Phone, name: string, count = 1) {
  await expect.poll(() => countOnServer(name)).toBe(count)
  await expect(page.getByText(/في الانتظار|بانتظار المزامنة|فشل مزامنة/)).toHaveCount(0)
  expect(await countOnServer(name)).toBe(count)
}

const loginPage = { contentType: 'text/html', body: '<html>Please log in</html>' }

// A browser follows the 302 with a GET of the farm list, which can succeed although nothing was
// booked. The 403 looks like a refusal but does not come from the server. The farm has to go on
// waiting in both cases.
for (const [name, answer] of Object.entries({
  redirect: { status: 302, headers: { location: '/api/farms?page=0' } },
  'login page': { status: 403, ...loginPage },
})) {
  test(`a ${name} from between phone and server neither books a farm nor refuses it`, async ({
    phone,
  }) => {
    const { page } = phone
    const farm = `مزرعة الطريق ${answer.status}`
    // Without a status of its own this is answered with 200, so only the HTML shows that the
    // health check did not reach the server.
    await page.route('**/api/healthz', (route) => route.fulfill(loginPage))
    const tries = await interceptSaves(page, (route) => route.fulfill(answer))
    await enterFarm(page, farm)
    await expect(page.getByText('1 تغيير في الانتظار')).toBeVisible()
    expect(tries()).toBe(1)
    expect(await phone.countOnServer(farm)).toBe(0)

    // The routes belong to the page that closes here, so the restart also gives the app its way to
    // the server back.
    await phone.restart()
    await expectArrived(phone, farm)
  })
}

test('somebody whose session was ended elsewhere is told so, and what waits is sent after signing in', async ({
  phone,
  page: otherPhone,
}) => {
  const { page } = phone
  // The form is filled in while the session is still valid, so that saving is what runs into its
  // end.
  await fillFarm(page, 'مزرعة الجلسة')
  await signIn(otherPhone, ACCOUNT)
  await otherPhone.getByRole('tab', { name: 'المزيد' }).click()
  // Waiting starts before the click, so a quick answer is not missed. It is awaited before the
  // farm is saved, because the session must have ended by then.
  const signedOut = otherPhone.waitForResponse('**/logout*')
  await button(otherPhone, 'تسجيل الخروج').click()
  await signedOut

  await saveFarm(page)
  await button(page, 'انتهت الجلسة — سجّل الدخول مجدداً لإرسال 1 تغيير').click()
  await button(page, 'تسجيل الدخول').click()
  await expect(page.getByText(/^على هذا الهاتف 1 تغيير لم يُرسل بعد/)).toBeVisible()
  await signIn(page, ACCOUNT)
  await expectArrived(phone, 'مزرعة الجلسة')
})

for (const [farm, hasArrived] of [
  ['مزرعة لم تصل', false],
  ['مزرعة ضاع جوابها', true],
] as const) {
  test(`a farm is booked once if the app ends before the answer, and the request has${hasArrived ? '' : ' not'} arrived`, async ({
    phone,
  }) => {
    const { page } = phone
    const tries = await interceptSaves(page, (route) =>
      // The app may be ended before this has its answer.
      hasArrived ? route.fetch().catch(() => {}) : undefined,
    )
    await fillFarm(page, farm)
    await button(page, 'حفظ المزرعة').click()
    await expect.poll(tries).toBe(1)
    // Gives 1 if the request has arrived and 0 if not, which confirms the starting point before
    // the app is ended.
    await expect.poll(() => phone.countOnServer(farm)).toBe(Number(hasArrived))
    await expect(page.getByText(/في الانتظار|بانتظار المزامنة/)).toHaveCount(0)

    await phone.restart()
    // If the farm had arrived, this counts the answer to a repeated request, and the server must
    // still hold one farm. If not, it is the answer to the first request that got through.
    await expect.poll(() => phone.bookings).toBe(1)
    await expectArrived(phone, farm)
  })
}

test('an edit without an answer is sent after a restart, and leaves what a colleague changed meanwhile', async ({
  phone,
  request,
}) => {
  const { id, name, server } = await createManagedFarm(request, 'الخط الميت', ACCOUNT)
  const { page } = phone
  await openFarm(page, name)
  await button(page, 'تعديل المزرعة').click()
  await page.getByLabel('المدينة').fill('حائل')
  // A handler that does nothing leaves the request open, so the edit is neither stored nor
  // refused.
  await page.route(`**/api/farms/${id}`, () => {})
  await button(page, 'حفظ').last().click()
  // The request never gets an answer, and the app is ended before it gives up waiting.
  await page.waitForRequest((sent) => sent.method() === 'PATCH')

  // Changes another field of the same farm while the edit is pending. Sending the whole farm after
  // the restart would overwrite this region with the older one.
  await server('PATCH', `/farms/${id}`, { region: 'حائل الشمالية' })
  await phone.restart()
  const read = async () => {
    const { data } = await server('GET', `/farms?page=0&search=${encodeURIComponent(name)}`)
    return data
  }
  // Matching against an array also fixes its length, so exactly one farm must be found, with both
  // changes.
  await expect.poll(read).toMatchObject([{ city: 'حائل', region: 'حائل الشمالية' }])
})

test('a server that fails while five farms are entered gets them all afterwards', async ({
  phone,
}) => {
  const { page } = phone
  // The first error is a gateway's, and all others are the server's own, though its health check succeeds.
  const tries: () => number = await interceptSaves(page, (route) =>
    route.fulfill(tries() === 1 ? { status: 502 } : { status: 500, json: { error: 'خطأ' } }),
  )
  // The five names share a beginning, so one search for it counts them together at the end.
  for (const number of [1, 2, 3, 4, 5]) await enterFarm(page, `مزرعة العطل ${number}`)
  await expect.poll(tries).toBeGreaterThan(1)
  await expect(page.getByText('5 تغيير في الانتظار')).toBeVisible()

  await endRoutes(page)
  await reconnect(page)
  await expectArrived(phone, 'مزرعة العطل', 5)
})

test('a farm whose answers are all lost is sent five times, then listed as perhaps booked', async ({
  phone,
}) => {
  const { page } = phone
  // Only the farm with this text in its body loses its answers. Others go to the server but are
  // counted too, which matters for the total below.
  const tries = await interceptSaves(page, (route) =>
    route.request().postData()!.includes('بلا جواب') ? loseAnswer(route) : route.fallback(),
  )
  await enterFarm(page, 'مزرعة بلا جواب')
  const listed = button(page, /فشل مزامنة 1/)
  // Each round reconnects to set off another sending, until the farm is listed as failed. The
  // short timeout lets a round without that result end quickly.
  await expect(async () => {
    await reconnect(page)
    await expect(listed).toBeVisible({ timeout: 1000 })
  }).toPass()
  await listed.click()
  await expect(page.getByRole('group', { name: 'مزرعة بلا جواب' })).toContainText('ربما سُجّل')
  await button(page, 'إغلاق').click()
  // Writes are sent in order: a sixth sending would come before the next farm's.
  await enterFarm(page, 'مزرعة بجواب')
  await expect.poll(() => phone.countOnServer('مزرعة بجواب')).toBe(1)
  // Five sendings of the first farm and one of the second make six.
  expect(tries()).toBe(5 + 1)
})

test('refused farms are all listed, and each can be corrected or discarded', async ({ phone }) => {
  const { page } = phone
  // This farm takes the code while online. The two entered offline use it again, so both are
  // refused once they are sent.
  await enterFarm(page, 'مزرعة الرمز الأولى', 'TAKEN-1')
  await page.context().setOffline(true)
  await enterFarm(page, 'مزرعة الرمز الثانية', 'TAKEN-1')
  await enterFarm(page, 'مزرعة الرمز الثالثة', 'TAKEN-1')
  await page.context().setOffline(false)

  const refused = (name: string) => page.getByRole('group', { name })
  await button(page, /فشل مزامنة 2/).click()
  await expect(refused('الثانية')).toContainText(/مستخدم.*TAKEN-1/)
  await refused('الثانية').getByRole('button', { name: 'تجاهل' }).click()
  await page.getByRole('alertdialog').getByRole('button', { name: 'تجاهل' }).click()
  await expect(refused('الثانية')).toBeHidden()

  await refused('الثالثة').getByRole('button', { name: 'تعديل وإعادة الإرسال' }).click()
  await page.getByLabel('رقم المزرعة').fill('TAKEN-3')
  await button(page, 'التالي').click()
  await saveFarm(page)
  // The first farm and the corrected third one make two, as the second was discarded.
  await expectArrived(phone, 'مزرعة الرمز', 2)
})

test('a second tab says that it saves nothing while the first is open, and saves once that is closed', async ({
  phone,
}) => {
  const first = phone.page
  // The new tab shares its storage with the first, and becomes `phone.page` so that
  // `expectArrived` watches the tab that saves.
  const page = (phone.page = await first.context().newPage())
  await page.goto('/farms')
  await fillFarm(page, 'مزرعة التبويب')
  await button(page, 'حفظ المزرعة').click()
  await answerDialog(page, /تعذّرت قراءة ما ينتظر الإرسال/)
  await first.close()
  // The form was not filled in again: what was typed has to outlast the failed save.
  await saveFarm(page)
  await expectArrived(phone, 'مزرعة التبويب')
})
