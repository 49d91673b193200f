import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build } from 'vite'

/** The tests look at a fresh build of their own, unless APP_BUILD names one. */
export default async function () {
  if (process.env.APP_BUILD)
    return
  const outDir = mkdtempSync(join(tmpdir(), 'zolvan-'))
  process.env.APP_BUILD = outDir
  await build({ logLevel: 'error', build: { outDir, emptyOutDir: false, reportCompressedSize: false } })
  return () => rmSync(outDir, { recursive: true })
}
