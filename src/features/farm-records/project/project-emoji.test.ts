/*
 * Checks the emoji for listed types, for names matched by pattern, and the plant as last resort.
 */
import { getProjectEmoji } from './project-emoji'

test.each([
  ['grapes', '🍇'],
  ['Sheep_Flock', '🐑'],
  ['my_orchard_trees', '🌳'],
  ['Rabbits', '🐾'],
  ['Ducks', '🐓'],
  ['wild_honey', '🐝'],
  ['saffron_x', '🌿'],
  [null, '🌿'],
])('a project of the type %s shows %s', (type, emoji) => {
  expect(getProjectEmoji(type)).toBe(emoji)
})
