/**
 * The worker in which SQLite runs in the browser. After a reload, the former page's worker may keep
 * the files for longer than the page, or open them only then; and where SQLite fails to open a file at
 * its first try, it never starts again in that page. So a file that is taken is asked for until it is
 * free, and any other trouble gets some tries.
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
 * SQLite works with the files that lie in its folder, and makes them only where there are none. A
 * page that ends while they are made would leave too few for good; so those that lack are added.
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
