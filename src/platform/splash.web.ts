// A page in the browser has no splash screen.

export const keepSplash = () => {}

export const hideSplash = () => {}
