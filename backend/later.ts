/** Does something in a while. Nobody waits for an answer then: an error is logged, and everybody else goes on. */
export function later(act: () => void, delay: number) {
  return setTimeout(() => {
    try {
      act()
    }
    catch (error) {
      console.error(error)
    }
  }, delay).unref()
}
