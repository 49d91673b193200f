import { readFileSync } from 'node:fs'
import { loadEnv } from 'vite'

// Before the app is packed: without these addresses it looks for the servers on the phone itself.
const names = [...readFileSync('src/settings.ts', 'utf8').matchAll(/env\.(VITE_\w+) \?\? `\$\{origin/g)].map(([, name]) => name)
const env = loadEnv('production', process.cwd())
const missing = names.filter(name => !env[name])

if (missing.length === names.length) {
  console.warn(`No addresses are set: the app will only show itself. It needs ${names.join(', ')}.`)
}
else if (missing.length) {
  console.error(`The app would find no way to its servers. Missing: ${missing.join(', ')}`)
  process.exit(1)
}
