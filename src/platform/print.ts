import * as Print from 'expo-print'

/** In points. Left to itself, the print service takes US Letter. */
const A4 = { width: 595, height: 842 }

/** Prints a page to a PDF file and gives its address; null where the system took it over. */
export async function printToFile(html: string): Promise<string | null> {
  // Without a text zoom, a phone that is set to large letters prints them large too.
  return (await Print.printToFileAsync({ html, ...A4, textZoom: 100 })).uri
}
