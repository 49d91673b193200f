const PACE = 100

/** A text that is being written out. */
export interface Line { text: string, shown: string }

/** Writes one text at a time, letter by letter. The next one lets the last stand there whole. */
export function typist() {
  let timer: ReturnType<typeof setInterval> | undefined
  let finish = () => {}

  function write(line: Line): Promise<void> {
    finish()
    // Whole characters: half an emoji is no letter.
    const letters = Array.from(line.text)
    return new Promise((resolve) => {
      finish = () => {
        clearInterval(timer)
        finish = () => {}
        line.shown = line.text
        resolve()
      }
      timer = setInterval(() => {
        line.shown += letters.shift() ?? ''
        if (!letters.length)
          finish()
      }, PACE)
    })
  }

  return { write, finish: () => finish(), stop: () => clearInterval(timer) }
}
