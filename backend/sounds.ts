const rate = 8000
/** Notes that sound well in any order. */
const scale = [392, 440, 523.25, 587.33, 659.25]

/** A recording to listen to, as a WAV file: `sound/12.wav` is a tune of twelve seconds, `sound/12-low.wav` a deeper one. */
export function recording(path: string): Blob | undefined {
  const [, seconds, low] = path.match(/^sound\/(\d{1,2})(?:-(?:high|(low)))?\.wav$/) ?? []
  return Number(seconds) ? new Blob([header(Number(seconds) * rate), tune(Number(seconds), low ? 0.5 : 1)]) : undefined
}

function tune(seconds: number, pitch: number) {
  return Int16Array.from({ length: seconds * rate }, (_, index) => {
    const time = index / rate
    const beat = Math.floor(time * 2)
    const note = scale[(beat * 7 + seconds) % scale.length]!
    return 9000 * Math.exp(-5 * (time * 2 - beat)) * Math.sin(2 * Math.PI * note * pitch * time)
  })
}

function header(samples: number) {
  const view = new DataView(new ArrayBuffer(44))
  const text = (at: number, word: string) => [...word].forEach((letter, index) => view.setUint8(at + index, letter.charCodeAt(0)))
  text(0, 'RIFF')
  view.setUint32(4, 36 + samples * 2, true)
  text(8, 'WAVEfmt ')
  view.setUint32(16, 16, true)
  view.setUint16(20, 1, true)
  view.setUint16(22, 1, true)
  view.setUint32(24, rate, true)
  view.setUint32(28, rate * 2, true)
  view.setUint16(32, 2, true)
  view.setUint16(34, 16, true)
  text(36, 'data')
  view.setUint32(40, samples * 2, true)
  return view
}
