// A page in the browser has no splash screen, but its texts stay unseen until their typeface comes.
const TIMEOUT_MS = 3000

export const keepSplash = () => {}

export const hideSplash = async () => {
  await Promise.race([
    document.fonts.ready,
    new Promise((resolve) => setTimeout(resolve, TIMEOUT_MS)),
  ])
}
