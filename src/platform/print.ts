import * as Print from 'expo-print'

/** Prints a page to a PDF file and gives its address; null where the system took it over. */
export async function printToFile(html: string): Promise<string | null> {
  return (await Print.printToFileAsync({ html })).uri
}
