/** How a picture is stored: the phone has already turned its own format into a common one. */
export function pictureFormat(name: string) {
  const ending = /\.([a-z\d]+)(\?.*)?$/i.exec(name)?.[1]?.toLowerCase() ?? 'jpg'
  const extension = ending === 'heic' ? 'jpg' : ending
  return { extension, mimeType: extension === 'png' ? 'image/png' : 'image/jpeg' }
}
