/**
 * The worker in which SQLite runs in the browser. After a reload, the former page's worker may
 * still have the files open, or open them only now. And if SQLite fails to open a file at its first
 * try, it never works in that page. So a file in use is tried until it is free, and after any other
 * error a limited number of times.
 */
const TRIES = 100
const PAUSE_MS = 100

const openFile = FileSystemFileHandle.prototype.createSyncAccessHandle

FileSystemFileHandle.prototype.createSyncAccessHandle = async function openWhenFree() {
  for (let tries = 1; ; tries++) {
    try {
      return await openFile.call(this)
    } catch (error) {
      if (error.name !== 'NoModificationAllowedError' && tries >= TRIES) throw error
      await new Promise((resume) => setTimeout(resume, PAUSE_MS))
    }
  }
}

/**
 * SQLite uses the files in its folder, and makes them only if there are none. If a page ended while
 * making them, there would be too few for ever. So missing ones are added here.
 */
const FILES = 6

const openFolder = FileSystemDirectoryHandle.prototype.getDirectoryHandle

FileSystemDirectoryHandle.prototype.getDirectoryHandle = async function openWithFiles(...named) {
  const folder = await openFolder.apply(this, named)
  for (let file = 1; file <= FILES; file++)
    await folder.getFileHandle(`file-${file}`, { create: true })
  return folder
}

require('sqlite-worker')
