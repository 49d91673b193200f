/**
 * An address in its parts. Each ends at the first mark with a character before it, so that 济南市市中区 is a city and its
 * district. What is missing stays empty.
 */
export function partsOfAddress(address: string) {
  let rest = address
  const [province, city, area] = ['省', '市', '区'].map((mark) => {
    const part = rest.slice(0, rest.indexOf(mark, 1) + 1)
    rest = rest.slice(part.length)
    return part
  }) as [string, string, string]
  return { province, city, area }
}
