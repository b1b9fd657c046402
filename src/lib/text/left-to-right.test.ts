import { leftToRight, withNumbersInOrder } from './left-to-right'

test.each(['055 123 4567', '05 51 23 45 67', '+966 (11) 555 0100', 'SA03 8000 0000 6080'])(
  '%s keeps its order within Arabic text',
  (number) =>
    expect(withNumbersInOrder(`اتصل على ${number} غداً`)).toBe(
      `اتصل على ${leftToRight(number)} غداً`,
    ),
)

test.each(['01/02/2026 - 05/02/2026', '2026-02-01 - 2026-02-05', '12.5 13 14.2 15', '10 12 15 20'])(
  '%s is read from the right',
  (row) => expect(withNumbersInOrder(`من ${row} تقريباً`)).toBe(`من ${row} تقريباً`),
)
