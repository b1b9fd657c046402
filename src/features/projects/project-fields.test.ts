/*
 * Checks the default unit for five types of project, including the exceptions for fish and hives.
 */
import { getProjectFieldConfig } from './project-fields'

test.each([
  ['fish', 'count'],
  ['apiary', 'count'],
  ['sheep', 'heads'],
  ['olive', 'trees'],
  ['wheat', 'dunum'],
])('a new project of %s is counted in %s', (type, unit) => {
  expect(getProjectFieldConfig(type).defaultUnit).toBe(unit)
})
