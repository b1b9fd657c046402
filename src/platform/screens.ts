/** An installed app holds all of its screens. */
export async function fetchScreens() {}
