export function drawStatic(_name: string): string | undefined {
  return undefined
}
