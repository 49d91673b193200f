import { existsSync, mkdtempSync, rmSync } from 'node:fs'
import { mkdir, rename } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout } from 'node:timers/promises'
import { build } from 'vite'

const folder = () => process.env.TEST_BUILDS!

/** The tests look at a fresh build of their own, unless APP_BUILD names one. */
export default async function () {
  process.env.TEST_BUILDS = mkdtempSync(join(tmpdir(), 'zolvan-'))
  process.env.APP_BUILD ||= await buildInto('app', {})
  return () => rmSync(folder(), { recursive: true })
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

/** The app, with these modules as files of their own beside it. The first worker that needs it builds it, the others wait. */
export async function buildModules() {
  const outDir = join(folder(), 'modules')
  if (await mkdir(`${outDir}.claimed`).then(() => true, () => false)) {
    await rename(await buildInto('modules.new', {
      input: { index: 'index.html', ...Object.fromEntries(modules.map(name => [`src/${name}`, `src/${name}.ts`])) },
      preserveEntrySignatures: 'allow-extension',
      output: { entryFileNames: '[name].js' },
    }), outDir)
  }
  while (!existsSync(outDir))
    await setTimeout(100)
  return outDir
}

async function buildInto(name: string, rolldownOptions: object) {
  const outDir = join(folder(), name)
  await build({ logLevel: 'error', build: { outDir, emptyOutDir: false, reportCompressedSize: false, rolldownOptions } })
  return outDir
}
