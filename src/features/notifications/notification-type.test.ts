/*
 * Pins down which screen a tap opens for each role. `targetsOf` runs `resolveRoute` over all
 * labelled roles and turns the answers round, from role to screen into screen to roles.
 */
import { ROLE_LABELS } from '@/lib/roles'
import { LIST_ROUTE, resolveRoute } from './notification-type'

/** The screens that a tap opens, each with the roles for which it does. */
function targetsOf(type: string) {
  const targets: Record<string, string[]> = {}
  // `stranger` checks that an unknown role gets no screen. Sorting matters because `toEqual`
  // compares arrays in order, and the expected roles are listed alphabetically.
  for (const role of [...Object.keys(ROLE_LABELS), 'stranger'].sort()) {
    const route = resolveRoute(type, role)
    // Roles that end at the list itself are left out, so a type that opens nothing yields an empty
    // object.
    if (route !== LIST_ROUTE) (targets[route.replace('/(app)/', '')] ??= []).push(role)
  }
  return targets
}

// `constructor` is a name that every plain object inherits, so it fails if the lookup accepts more
// than own keys.
test.each([
  [
    'task_assigned',
    { tasks: ['admin', 'farm_manager'], 'my-tasks': ['employee', 'engineer', 'field_supervisor'] },
  ],
  [
    'investor_request',
    {
      'admin-investor-requests': ['admin', 'farm_manager'],
      'investor-requests': ['client', 'investor'],
    },
  ],
  [
    'installment_paid',
    {
      contracts: [
        'admin',
        'client',
        'contracts_officer',
        'farm_manager',
        'investor',
        'super_admin',
      ],
    },
  ],
  ['info', {}],
  ['constructor', {}],
])('a tap on %s opens only a screen that the role has', (type, targets) => {
  expect(targetsOf(type)).toEqual(targets)
})

test('before the role is known, the type alone decides', () => {
  expect(resolveRoute('task_delayed', null)).toBe('/(app)/my-tasks')
})
