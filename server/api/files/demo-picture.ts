import { createHash } from 'node:crypto'
import { crc32, deflateSync } from 'node:zlib'
import type { Handler } from 'hono'

const WIDTH = 480
const HEIGHT = 360

export const serveDemoPicture: Handler = (context) => {
  const { path } = context.req
  return context.body(path.endsWith('/logo.png') ? drawLogo() : drawPicture(path), 200, {
    'Content-Type': 'image/png',
    'Cache-Control': 'max-age=86400',
  })
}

/** Draws a field under the sky for the demonstration data, another one for each name. */
export function drawPicture(name: string) {
  const [hue = 0, place = 0, height = 0] = createHash('sha256').update(name).digest()
  const horizon = 110 + height / 3
  const sun = 60 + place * 1.4

  const colorAt = (x: number, y: number) => {
    if (y < horizon + 10 * Math.sin((x + hue) / 60)) {
      return Math.hypot(x - sun, y - 55) < 28 ? [255, 226, 130] : [130 + y / 2, 185 + y / 4, 240]
    }
    const isFurrow = Math.sin((9 * (x - sun)) / (y - horizon + 45)) > 0.2
    return isFurrow ? [150 + hue / 5, 118, 76] : [50 + hue / 4, 140, 62]
  }
  return pngOf(WIDTH, HEIGHT, colorAt)
}

/** The sun over three furrows, as the logo of the demonstration company. */
const drawLogo = () =>
  pngOf(600, 200, (x, y) => {
    const depth = 430 - Math.hypot((x - 300) / 1.15, y - 530)
    const isFurrow = depth > 0 && depth < 96 && depth % 36 < 24 && y < 192
    if (isFurrow) return [22, 163 - Math.floor(depth / 36) * 28, 74]
    return depth < -10 && Math.hypot(x - 300, y - 88) < 76 ? [245, 176, 40] : [255, 255, 255]
  })

type ColorAt = (x: number, y: number) => number[]

function pngOf(width: number, height: number, colorAt: ColorAt) {
  // Each line begins with a byte for its filter: none.
  const lineLength = 1 + width * 3
  const lines = Buffer.alloc(lineLength * height)
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) lines.set(colorAt(x, y), y * lineLength + 1 + x * 3)
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    // Eight bits for each of red, green and blue.
    chunk('IHDR', Buffer.from([...fourBytes(width), ...fourBytes(height), 8, 2, 0, 0, 0])),
    chunk('IDAT', deflateSync(lines, { level: 1 })),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

const fourBytes = (value: number) => Buffer.from(value.toString(16).padStart(8, '0'), 'hex')

function chunk(type: string, content: Buffer) {
  const named = Buffer.concat([Buffer.from(type), content])
  return Buffer.concat([fourBytes(content.length), named, fourBytes(crc32(named))])
}
