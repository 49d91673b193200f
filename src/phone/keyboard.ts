export const keyboard = {
  hide() {
    const field = document.activeElement
    // A button keeps the focus: it gets it back when what it opened has closed.
    if (field instanceof HTMLElement && field.matches('input, textarea, [contenteditable]'))
      field.blur()
  },
}

// iPhones lay the keyboard over the page and push the page up. The styles take its height off the phone's instead.
const view = window.visualViewport
view?.addEventListener('resize', () => {
  const { height, scale } = view
  const covered = document.documentElement.clientHeight - height * scale
  // Bars of the browser come and go as well.
  document.documentElement.style.setProperty('--keyboard', `${covered > 100 ? covered : 0}px`)
  if (covered > 100) {
    scrollTo(0, 0)
    document.activeElement?.scrollIntoView({ block: 'nearest' })
  }
})
