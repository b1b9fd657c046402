import { pagedSelect } from './paged-select'

/** A table of numbered rows; a read from row `brokenFrom` on fails. */
function createTable(size: number, brokenFrom = Infinity) {
  const reads: string[] = []
  const query = () => ({
    order: (column: string) => ({
      range: async (from: number, to: number) => {
        reads.push(`${column} ${from}-${to}`)
        if (from >= brokenFrom) {
          return {
            data: null,
            error: { message: 'gone', code: '42P01', details: '', hint: 'look' },
          }
        }
        const length = Math.max(0, Math.min(to + 1, size) - from)
        return { data: Array.from({ length }, (_, index) => from + index), error: null }
      },
    }),
  })
  return { query, reads }
}

test.each([
  [0, 1],
  [999, 1],
  [1000, 2],
  [2500, 3],
])('%i rows take %i reads', async (size, count) => {
  const { query, reads } = createTable(size)
  expect(await pagedSelect(query)).toEqual(Array.from({ length: size }, (_, index) => index))
  expect(reads).toEqual(['id 0-999', 'id 1000-1999', 'id 2000-2999'].slice(0, count))
})

test('a list that would be cut off or is broken gives no rows at all', async () => {
  await expect(
    pagedSelect(createTable(2000).query, { hardCap: 2000, label: 'sales' }),
  ).rejects.toThrow('عدد السجلات')
  await expect(pagedSelect(createTable(1999).query, { hardCap: 2000 })).resolves.toHaveLength(1999)
  await expect(pagedSelect(createTable(1500, 1000).query)).rejects.toMatchObject({ code: '42P01' })
})
