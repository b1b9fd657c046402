/** The address ends in "#" and the file's name, which `shareFile` reads. */
export async function writeTextFile(name: string, text: string): Promise<string> {
  const address = URL.createObjectURL(new Blob([text], { type: 'text/plain;charset=utf-8' }))
  return `${address}#${encodeURIComponent(name)}`
}

/** A page has no folder of its own: the file only takes the name. */
export const moveToDocuments = async (address: string, name: string) =>
  `${address}#${encodeURIComponent(name)}`
