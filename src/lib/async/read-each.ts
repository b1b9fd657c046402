type Source<Item> = { name: string; read: () => Promise<Item[]> }

/** Reads the sources of one list side by side, and names those that failed. It fails if all of them do. */
export async function readEach<Item>(sources: readonly Source<Item>[]) {
  const answers = await Promise.allSettled(sources.map(({ read }) => read()))
  const failures = answers.filter((answer) => answer.status === 'rejected')
  if (failures.length === sources.length) throw failures[0]?.reason
  return {
    rows: answers.flatMap((answer) => (answer.status === 'fulfilled' ? answer.value : [])),
    failed: sources.flatMap(({ name }, index) =>
      answers[index]!.status === 'rejected' ? name : [],
    ),
  }
}

export const failedReadsText = (failed: readonly string[] = []) =>
  failed.length > 0 ? `تعذّر تحميل: ${failed.join('، ')}` : null
