import { Browser, DomUtil, GridLayer } from 'leaflet'

/** A stretch between two streets, in tiles, with the width of the street at each end in pixels. */
interface Block { from: number, to: number, before: number, after: number, seed: number }

const SIZE = 256
const AVENUE = 14

/** The same number for the same seed: a street lies where it lay before. */
function noise(seed: number) {
  const value = Math.sin(seed * 12.9898) * 43758.5453
  return value - Math.floor(value)
}

/** Splits the world by ever smaller streets, down to blocks of a good size at this zoom; only what touches the tile. */
function blocks(tile: number, zoom: number, axis: number): Block[] {
  const found: Block[] = []
  const split = (block: Block) => {
    const { from, to, seed } = block
    if (to < tile - 0.05 || from > tile + 1.05)
      return
    const gap = (to - from) * SIZE
    if (gap < 130)
      return void found.push(block)
    const street = from + (to - from) * (0.36 + 0.28 * noise(seed + axis))
    const width = gap > 2000 ? AVENUE : gap > 500 ? 7 : 4
    split({ ...block, to: street, after: width, seed: seed * 2 })
    split({ ...block, from: street, before: width, seed: seed * 2 + 1 })
  }
  split({ from: 0, to: 2 ** zoom, before: 0, after: 0, seed: 1 })
  return found
}

/** A calm drawn town under the map, for as long as there are no map pictures. It shows movement and scale, no real streets. */
export const Ground = GridLayer.extend({
  createTile({ x, y, z }: { x: number, y: number, z: number }) {
    const canvas = DomUtil.create('canvas')
    const ratio = Browser.retina ? 2 : 1
    canvas.width = canvas.height = SIZE * ratio
    const pen = canvas.getContext('2d')
    if (!pen)
      return canvas
    pen.scale(ratio, ratio)
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, SIZE, SIZE)
    const columns = blocks(x, z, 0)
    const rows = blocks(y, z, 0.5)
    for (const column of columns) {
      for (const row of rows) {
        const left = (column.from - x) * SIZE + column.before / 2
        const top = (row.from - y) * SIZE + row.before / 2
        const width = (column.to - column.from) * SIZE - (column.before + column.after) / 2
        const height = (row.to - row.from) * SIZE - (row.before + row.after) / 2
        const kind = noise(column.seed * 7 + row.seed * 13)
        pen.fillStyle = kind < 0.12 ? '#d9ecdc' : kind < 0.16 ? '#cfe6f3' : '#edf1f0'
        pen.beginPath()
        pen.roundRect(left, top, width, height, 5)
        pen.fill()
      }
    }
    pen.fillStyle = '#ffe6a8'
    for (const { from } of columns.filter(({ before }) => before === AVENUE))
      pen.fillRect((from - x) * SIZE - 4, 0, 8, SIZE)
    for (const { from } of rows.filter(({ before }) => before === AVENUE))
      pen.fillRect(0, (from - y) * SIZE - 4, SIZE, 8)
    return canvas
  },
}) as unknown as new () => GridLayer
