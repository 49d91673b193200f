/** A document to open: any `file/….pdf` is one page with its name on it. */
export function paper(path: string): Blob | undefined {
  // A path that doesn't match gives null, hence the empty array and an undefined name. The pattern
  // lets no brackets or backslashes through, which would break the PDF string in `words`.
  const [, name] = path.match(/^file\/([\w-]+)\.pdf$/) ?? []
  if (!name)
    return
  const words = `BT /F1 28 Tf 60 720 Td (${name}) Tj ET`
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${words.length} >>\nstream\n${words}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ]
  let text = '%PDF-1.4\n'
  const places = objects.map((object, index) => {
    // The table needs byte offsets, and string length serves because all the text is ASCII. The
    // first object lies at 9, right after the header: 0000000009.
    const at = text.length
    text += `${index + 1} 0 obj\n${object}\nendobj\n`
    return `${String(at).padStart(10, '0')} 00000 n \n`
  })
  const start = text.length
  text += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF`
  return new Blob([text], { type: 'application/pdf' })
}
