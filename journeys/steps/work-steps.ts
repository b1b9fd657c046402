/*
 * Attaches pictures to a work form through the browser's file chooser, using a tiny PNG held in
 * memory, so no file on disk is needed.
 */
import { expect, type Locator, type Page } from '@playwright/test'
import { button } from './controls'

const dot =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

type ChosenFile = { name: string; mimeType: string; buffer: Buffer }

export const photo: ChosenFile = {
  name: 'work.png',
  mimeType: 'image/png',
  buffer: Buffer.from(dot, 'base64'),
}

/** Presses a button that opens the phone's files, and chooses these. */
export async function chooseFiles(opener: Locator, files: ChosenFile[]) {
  // Listening starts before the click, because an event fired earlier would be missed.
  const chooser = opener.page().waitForEvent('filechooser')
  await opener.click()
  await (await chooser).setFiles(files)
}

export async function addPhotos(page: Page, count: number, alreadyThere = 0) {
  await button(page, 'إضافة صورة').click()
  await chooseFiles(button(page, /^(من المعرض|معرض الصور)$/), Array(count).fill(photo))
  // Labels are matched with a single digit, so a photo numbered 10 wouldn't be counted.
  await expect(button(page, /^حذف الصورة \d$/)).toHaveCount(alreadyThere + count)
}
