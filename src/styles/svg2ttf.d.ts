declare module 'svg2ttf' {
  export default function (svgFont: string, options?: { ts?: number }): { buffer: Uint8Array }
}
