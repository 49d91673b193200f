import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build } from 'vite'

/** The tests look at a fresh build of their own, unless APP_BUILD names one. */
export default async function () {
  if (process.env.APP_BUILD)
    return
  const outDir = await buildInto({})
  process.env.APP_BUILD = outDir
  return () => rmSync(outDir, { recursive: true })
}

/** What tests call by itself. */
const modules = [
  'common/zvSqlite',
  'components/release/sheets/sheets',
  'phone/http',
  'phone/sanitize',
  'phone/secrets',
  'phone/ui',
  'services/media',
  'services/pickers',
  'services/places',
  'services/upload',
  'store/modules/chatOptimize',
  'store/modules/report',
  'store/modules/user',
]

/** The app, with these modules as files of their own beside it. */
export function buildModules() {
  return buildInto({
    input: { index: 'index.html', ...Object.fromEntries(modules.map(name => [`src/${name}`, `src/${name}.ts`])) },
    preserveEntrySignatures: 'allow-extension',
    output: { entryFileNames: '[name].js' },
  })
}

async function buildInto(rolldownOptions: object) {
  const outDir = mkdtempSync(join(tmpdir(), 'zolvan-'))
  await build({ logLevel: 'error', build: { outDir, emptyOutDir: false, reportCompressedSize: false, rolldownOptions } })
  return outDir
}
