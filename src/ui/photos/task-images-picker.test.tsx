/*
 * Runs the picker inside a small form that holds the list, with uploads, dialogs and the gallery
 * mocked. Each upload is a promise that the test settles by hand, so a photo can be removed, or
 * the record changed, while one is still under way.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { uploadFile } from '@/lib/uploads'
import { showAlert } from '@/platform/alert'
import { deletePhoto } from '@/platform/kept-photos'
import { pickImages } from '@/platform/pickers'
import { TaskImagesPicker } from './task-images-picker'

jest.mock('@/lib/uploads', () => ({ uploadFile: jest.fn() }))
jest.mock('@/platform/alert', () => ({ showAlert: jest.fn() }))
jest.mock('@/lib/offline/store', () => ({}))
jest.mock('@/platform/kept-photos', () => ({
  keepPhoto: async ({ name }: { name: string }) => `file:///${name}`,
  deletePhoto: jest.fn(),
}))
jest.mock('@/platform/pickers', () => ({
  pickImages: jest.fn(),
}))

let attached: string[]
/**
 * Uploads that have not ended, oldest first; `arrive` takes them from the front.
 */
let uploads: { arrive: (publicUrl: string) => void }[]
const onValidity = jest.fn()

function Form({ folder = 'one', stored = ['old'] }) {
  const [images, setImages] = useState(stored)
  const onChange = (next: string[]) => setImages((attached = next))
  return (
    <TaskImagesPicker images={images} onChange={onChange} folder={folder} onValidity={onValidity} />
  )
}

beforeEach(() => {
  jest.clearAllMocks()
  jest.spyOn(console, 'warn').mockImplementation(() => {})
  attached = []
  uploads = []
  jest
    .mocked(uploadFile)
    .mockImplementation(
      () =>
        new Promise((resolve) =>
          uploads.push({ arrive: (publicUrl) => resolve({ publicUrl, storagePath: '' }) }),
        ),
    )
})

const lastAlert = () => jest.mocked(showAlert).mock.lastCall!
/**
 * Presses a button of the newest dialog. The `void` keeps `act` from waiting for the handler's
 * promise, which may end only after uploads the test has yet to settle.
 */
const choose = (text: string) =>
  act(async () => void lastAlert()[2].find((button) => button.text === text)!.onPress!())
const arrive = (address: string) => act(async () => uploads.shift()!.arrive(address))

async function pick(...names: string[]) {
  jest
    .mocked(pickImages)
    .mockResolvedValue(names.map((name) => ({ name, uri: name, mimeType: null, size: null })))
  await fireEvent.press(screen.getByLabelText('إضافة صورة'))
  await choose('من المعرض')
}

test('the form waits for uploads; a photo that fails stops no other, and stays until it is uploaded again', async () => {
  await render(<Form />)
  await pick('a.HEIC', 'b.png', 'c')
  expect(onValidity).toHaveBeenLastCalledWith(false)
  // Removes 'old', so the three picked photos become numbers 1 to 3.
  await fireEvent.press(screen.getByLabelText('حذف الصورة 1'))
  await choose('تأكيد')
  // An upload that returns no address counts as failed, so 'b.png' keeps its address on the phone.
  for (const address of ['first', '', 'third']) await arrive(address)
  expect(attached).toEqual(['first', 'file:///b.png', 'third'])
  expect(lastAlert()[1]).toBe('تم رفع 2 صور، فشل 1')
  expect(onValidity).toHaveBeenLastCalledWith(true)

  await fireEvent.press(screen.getByLabelText('إعادة رفع الصورة 2'))
  await arrive('second')
  expect(attached).toEqual(['first', 'second', 'third'])
  // A kept file is deleted only after its upload succeeded, which is why 'b.png' comes last.
  expect(jest.mocked(deletePhoto).mock.calls.flat()).toEqual([
    'file:///a.HEIC',
    'file:///c',
    'file:///b.png',
  ])
  // Strips the time and the random part from each path. The fourth call is the second attempt at
  // 'b.png'.
  expect(
    jest
      .mocked(uploadFile)
      .mock.calls.map(([, , path, type]) => `${path.replace(/\d+_\w*/, '')} ${type}`),
  ).toEqual([
    'one/.jpg image/jpeg',
    'one/.png image/png',
    'one/.jpg image/jpeg',
    'one/.png image/png',
  ])
})

test('a photo is not added if it was removed during its upload, or the picker turned to another record', async () => {
  await render(<Form key="one" />)
  await pick('a.jpg', 'b.jpg')
  // Photo 2 is 'a.jpg', after 'old'. Its upload is already running and its result must be dropped.
  await fireEvent.press(screen.getByLabelText('حذف الصورة 2'))
  await choose('تأكيد')
  await arrive('removed')
  expect(attached).toEqual(['old', 'file:///b.jpg'])
  await screen.rerender(<Form key="other" folder="other" />)
  await arrive('late')
  expect(attached).toEqual(['old', 'file:///b.jpg'])
  expect(onValidity).toHaveBeenLastCalledWith(true)
})

test('a photo that is removed during its upload blocks neither the form nor the next photo', async () => {
  await render(<Form stored={[]} />)
  await pick('heavy.jpg')
  await fireEvent.press(screen.getByLabelText('حذف الصورة 1'))
  await choose('تأكيد')
  expect(onValidity).toHaveBeenLastCalledWith(true)
  await pick('light.jpg')
  // Ends the upload of the removed photo while the next one is running. That must not report the
  // form as ready, so validity stays false until 'light' arrives.
  await arrive('removed')
  expect(onValidity).toHaveBeenLastCalledWith(false)
  await arrive('light')
  expect([attached, onValidity.mock.lastCall]).toEqual([['light'], [true]])
})

// Four stored photos leave room for one of the 5 allowed; picking two refuses both instead of
// taking the first.
test('if more photos are chosen than allowed, none is uploaded', async () => {
  await render(<Form stored={['1', '2', '3', '4']} />)
  await pick('a.jpg', 'b.jpg')
  expect([lastAlert()[0], uploads]).toEqual(['الحد الأقصى', []])
})
