/** An installed app contains all of its screens. */
export async function fetchScreens() {}
