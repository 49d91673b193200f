import Quill from 'quill'
import 'quill/dist/quill.core.css'

const { StyleAttributor, Scope } = Quill.import('parchment')
const BlockEmbed = Quill.import('blots/block/embed') as unknown as { new (): object, blotName: string, tagName: string }

class Divider extends BlockEmbed {
  static blotName = 'divider'
  static tagName = 'hr'
}

/** Formats are written as styles, so that they show wherever the text is read. */
const styles = [
  new StyleAttributor('align', 'text-align', { scope: Scope.BLOCK, whitelist: ['left', 'center', 'right', 'justify'] }),
  new StyleAttributor('lineHeight', 'line-height', { scope: Scope.BLOCK }),
  new StyleAttributor('marginTop', 'margin-top', { scope: Scope.BLOCK }),
  new StyleAttributor('marginBottom', 'margin-bottom', { scope: Scope.BLOCK }),
  new StyleAttributor('letterSpacing', 'letter-spacing', { scope: Scope.INLINE }),
  new StyleAttributor('fontFamily', 'font-family', { scope: Scope.INLINE }),
  new StyleAttributor('fontSize', 'font-size', { scope: Scope.INLINE }),
  new StyleAttributor('color', 'color', { scope: Scope.INLINE }),
  new StyleAttributor('backgroundColor', 'background-color', { scope: Scope.INLINE }),
]
Quill.register(Object.fromEntries([Divider, ...styles].map(format => [`formats/${'attrName' in format ? format.attrName : format.blotName}`, format])), true)

export type Writer = Quill

/** `upload` takes the pictures that a person pastes. */
export function createWriter(place: HTMLElement, html: string, upload: (files: File[]) => unknown): Writer {
  const writer = new Quill(place, {
    placeholder: '请输入',
    modules: { toolbar: false, uploader: { handler: (_: unknown, files: File[]) => upload(files) } },
  })
  writer.setContents(writer.clipboard.convert({ html }), 'silent')
  writer.history.clear()
  return writer
}

/** Where an element stands in the text, -1 once it is gone. */
export function positionOf(writer: Writer, element: Element): number {
  const blot = Quill.find(element)
  return blot && !(blot instanceof Quill) ? writer.getIndex(blot) : -1
}

/** The text as other pages show it; '' when there is nothing in it. */
export function htmlOf(writer: Writer): string {
  if (!writer.getText().trim() && !writer.root.querySelector('img, hr'))
    return ''
  return writer.getSemanticHTML()
    // Every space comes protected, and lines could not break any more.
    .replace(/&nbsp;(?!&nbsp;)/g, ' ')
    // A line without anything in it has no height.
    .replace(/(<(p|h1)\b[^>]*>)(?=<\/\2>)/g, '$1<br>')
    // Done and open items are one list.
    .replaceAll('</ul><ul>', '')
}
