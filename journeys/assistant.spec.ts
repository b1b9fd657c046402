/*
 * Drives the assistant's chat screen in a browser, with a model server under the tests' control
 * for two journeys and with no model for the other two. The extended `test` starts the model
 * server, hands its settings to an app server and points the browser there, while `withoutModel`
 * keeps the fixtures it was imported with. The journeys sign in, open the chat and ask through
 * small helpers, then check what the page shows. Those with a model also ask the server over HTTP,
 * to see what was stored or whether it still answers.
 */
import type { Page } from '@playwright/test'
import { startLocalServer } from '../testing/server/local-server'
import { startModelServer } from '../testing/server/model-server'
import { loseAnswer } from './steps/controls'
import { expect, test as withoutModel } from './steps/own-server'
import { createManagedFarm, serverAs } from './steps/set-up'
import { signIn } from './steps/sign-in'

/**
 * `baseURL` asks for `model`, so Playwright starts the model server before the app server and
 * stops it afterwards. The app therefore has its model for as long as it runs.
 */
const test = withoutModel.extend<{ model: Awaited<ReturnType<typeof startModelServer>> }>({
  // eslint-disable-next-line no-empty-pattern
  model: async ({}, provide) => {
    const model = await startModelServer()
    await provide(model)
    model.stop()
  },
  baseURL: async ({ model }, provide) => {
    const server = await startLocalServer(model.settings)
    await provide(server.url.replace('127.0.0.1', 'localhost'))
    await server.stop()
  },
})

/**
 * `exact` matches the whole name, so a conversation's title cannot hit a button that merely
 * contains it.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

async function openChat(page: Page, account: string) {
  await signIn(page, account)
  await page.goto('/ai-assistant')
}

async function ask(page: Page, question: string) {
  await page.getByLabel('سؤالك').fill(question)
  await press(page, 'إرسال')
}

/**
 * A conversation is listed under its first question, which is why the journeys pass that question
 * as the title.
 */
async function openConversation(page: Page, title: string) {
  await press(page, 'عرض المحادثات')
  await press(page, title)
}

withoutModel(
  'without a model the assistant says so, and keeps the conversation',
  async ({ page, otherPhone }) => {
    const prompt = 'ما موعد مهمتي القادمة؟'
    await openChat(page, 'employee')
    await press(page, prompt)
    await expect(page.getByText(/لم يُربط نموذج/)).toBeVisible()

    await page.reload()
    // `times: 1` fails only the first load of the messages. The retry pressed below then reaches
    // the real server.
    await page.route(
      '**/messages',
      (route) => route.fulfill({ status: 500, json: { error: 'x' } }),
      { times: 1 },
    )
    await openConversation(page, prompt)
    await expect(page.getByText('تعذّر تحميل المحادثة')).toBeVisible()
    await press(page, 'إعادة المحاولة الآن')
    await expect(page.getByText(/لم يُربط نموذج/)).toBeVisible()

    const other = await otherPhone()
    await openChat(other, 'field_supervisor')
    await press(other, 'عرض المحادثات')
    await expect(other.getByText('لا توجد محادثات بعد')).toBeVisible()
  },
)

test('the model gets only the investor’s farms, and answers after it was busy or the phone offline', async ({
  page,
  model,
  request,
}) => {
  await openChat(page, 'investor')
  // The first request gets the 503 and the next one is held, so the reconnecting text stays on the
  // screen until `release`. Without the hold, the retry could be over before the text is checked.
  model.nextStatuses.push(503)
  const release = model.hold()
  await press(page, 'ملخص مزارعي')
  await expect(page.getByText('جاري إعادة الاتصال... (1/2)')).toBeVisible()
  release()
  await expect(page.getByText('جواب: ملخص مزارعي')).toBeVisible()
  // The first message of the first request carries what the model is told about the farms. It has
  // to name the investor's farm and leave out the other.
  const told = model.requests[0]?.messages[0]?.content
  expect(told).toContain('مزرعة الوفاء')
  expect(told).not.toContain('مزرعة الأمل')

  await page.context().setOffline(true)
  await ask(page, 'سؤال بلا اتصال')
  await expect(page.getByText(/تعذّر الاتصال بالمساعد الذكي/)).toBeVisible()
  await page.context().setOffline(false)
  await ask(page, 'ومتى الحصاد؟')
  await expect(page.getByText('جواب: ومتى الحصاد؟')).toBeVisible()

  const server = await serverAs(request, 'investor')
  const conversations = await server('GET', '/ai/conversations')
  expect(conversations).toHaveLength(1)
  // Two answered questions and their answers make four messages. The busy attempt has added no
  // repeat, and the offline question was not stored.
  expect(await server('GET', `/ai/conversations/${conversations[0].id}/messages`)).toHaveLength(4)
})

test('a slow answer blocks no other request, and shows only in its own conversation', async ({
  page,
  model,
  request,
}) => {
  const older = 'ما المزارع التي نديرها في القصيم؟'
  await openChat(page, 'admin')
  const release = model.hold()
  await ask(page, 'سؤال بطيء')
  await expect(page.getByText('يكتب...')).toBeVisible()
  await openConversation(page, older)
  await expect(page.getByText(/• مزرعة الأمل/)).toBeVisible()
  // The model must have received the slow question before the farm is created. Otherwise the
  // creation could finish first and prove nothing about requests made while an answer is pending.
  await expect.poll(() => model.requests.length).toBe(1)
  const { server } = await createManagedFarm(request, 'زميل')
  release()

  await ask(page, 'وفي الجوف؟')
  await expect(page.getByText('جواب: وفي الجوف؟')).toBeVisible()
  await expect(page.getByText('جواب: سؤال بطيء')).toBeHidden()
  // The older conversation comes first because it got the latest question, although the slow one
  // was started after it.
  expect((await server('GET', '/ai/conversations'))[0].title).toBe(older)
  await openConversation(page, 'سؤال بطيء')
  await expect(page.getByText('جواب: سؤال بطيء')).toHaveCount(1)
})

withoutModel('a lost answer shows when its conversation is opened again', async ({ page }) => {
  const older = 'ما المزارع التي نديرها في القصيم؟'
  await openChat(page, 'admin')
  await openConversation(page, older)
  await expect(page.getByText(/• مزرعة الأمل/)).toBeVisible()
  // This route stays for the rest of the journey, so both questions lose their answers. What shows
  // later can only come from loading the conversation again.
  await page.route('**/ai/chat/sync', loseAnswer)
  await ask(page, 'سؤال ضاع جوابه')
  await expect(page.getByText(/تعذّر الاتصال بالمساعد الذكي/)).toBeVisible()

  await openConversation(page, older)
  // `last()` is needed because the text may appear more than once, and a strict locator fails on
  // several matches.
  await expect(page.getByText(/لم يُربط نموذج/).last()).toBeVisible()
  await expect(page.getByText(/تعذّر الاتصال بالمساعد الذكي/)).toBeHidden()

  // Here the conversation itself is new, and it has to be listed under its question although the
  // page never received the answer.
  await press(page, 'محادثة جديدة')
  await ask(page, 'سؤال أول ضاع جوابه')
  await expect(page.getByText(/تعذّر الاتصال بالمساعد الذكي/)).toBeVisible()
  await openConversation(page, 'سؤال أول ضاع جوابه')
  await expect(page.getByText(/لم يُربط نموذج/)).toBeVisible()
})
