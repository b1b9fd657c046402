import * as Print from 'expo-print'

/** In points. Without a size the print service takes US Letter. */
const A4 = { width: 595, height: 842 }

/**
 * Prints a page to a PDF file; returns its address, or null in a browser, which prints by itself.
 */
export async function printToFile(html: string): Promise<string | null> {
  // Without `textZoom`, a phone that is set to large letters prints them large too.
  return (await Print.printToFileAsync({ html, ...A4, textZoom: 100 })).uri
}
