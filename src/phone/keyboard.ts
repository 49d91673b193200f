export const keyboard = {
  hide() {
    if (document.activeElement instanceof HTMLElement)
      document.activeElement.blur()
  },
}
