import { createHash } from 'node:crypto'
import { crc32, deflateSync } from 'node:zlib'
import type { Handler } from 'hono'

const WIDTH = 480
const HEIGHT = 360

export const serveDemoPicture: Handler = (context) =>
  context.body(drawPicture(context.req.path), 200, {
    'Content-Type': 'image/png',
    'Cache-Control': 'max-age=86400',
  })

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
  // Each line begins with a byte for its filter: none.
  const lineLength = 1 + WIDTH * 3
  const lines = Buffer.alloc(lineLength * HEIGHT)
  for (let y = 0; y < HEIGHT; y++)
    for (let x = 0; x < WIDTH; x++) lines.set(colorAt(x, y), y * lineLength + 1 + x * 3)
  return Buffer.concat([
    Buffer.from('\x89PNG\r\n\x1a\n', 'latin1'),
    // Eight bits for each of red, green and blue.
    chunk('IHDR', Buffer.from([...fourBytes(WIDTH), ...fourBytes(HEIGHT), 8, 2, 0, 0, 0])),
    chunk('IDAT', deflateSync(lines, { level: 1 })),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

const fourBytes = (value: number) => Buffer.from(value.toString(16).padStart(8, '0'), 'hex')

function chunk(type: string, content: Buffer) {
  const named = Buffer.concat([Buffer.from(type), content])
  return Buffer.concat([fourBytes(content.length), named, fourBytes(crc32(named))])
}
