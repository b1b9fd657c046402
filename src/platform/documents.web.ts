/** The name travels behind the "#", where the download finds it. */
export async function writeTextFile(name: string, text: string): Promise<string> {
  const address = URL.createObjectURL(new Blob([text], { type: 'text/plain;charset=utf-8' }))
  return `${address}#${encodeURIComponent(name)}`
}
