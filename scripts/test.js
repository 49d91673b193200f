import { spawn } from 'node:child_process'
import { readFileSync, rmSync } from 'node:fs'
import { findChromium, mayInstall } from './browser.js'

// `npm test` checks everything; `npm test -- chat` runs the unit and browser tests whose file names hold a word.
const words = process.argv.slice(2)
const report = 'test-results/report.json'
const running = new Set()
let passed = 0
let failed = 0

rmSync(report, { force: true })
await together([
  { name: 'types', command: 'vue-tsc --noEmit' },
  { name: 'lint', command: 'eslint . --cache --cache-location node_modules/.cache/eslint/' },
  {
    name: 'unit tests',
    command: `vitest run ${words.join(' ')} --passWithNoTests --reporter=default --reporter=json --outputFile.json=${report}`,
    count: ({ numPassedTests, numFailedTests }) => [numPassedTests, numFailedTests],
  },
  { name: 'build', command: 'vite build' },
  ...findChromium() ? [] : [{ name: 'chromium', command: getChromium() }],
])
await together([
  ...words.length ? [] : [{ name: 'android project', command: 'node scripts/native.js android' }],
  {
    name: 'browser tests',
    // Playwright looks through whole paths, and the project may lie in a folder with that word.
    command: `playwright test ${words.map(word => `"tests/[^/]*${word}"`).join(' ')} --pass-with-no-tests --reporter=list,json`,
    count: ({ stats }) => [stats.expected + stats.flaky, stats.unexpected],
  },
])
console.log(`${passed} passed, ${failed} failed`)

/** Runs checks side by side and tells of them in their order; the first failure ends everything. */
async function together(checks) {
  const started = checks.map(check => ({ ...check, end: run(check.command) }))
  for (const { name, count, end } of started) {
    const { ok, output, seconds } = await end
    console.log(`${ok ? '✓' : '✗'} ${name} (${seconds} s)`)
    if (!ok)
      console.log(output)
    if (count)
      add(ok, count)
    if (!ok) {
      running.forEach(child => child.kill())
      if (count)
        console.log(`${passed} passed, ${failed} failed`)
      process.exit(1)
    }
  }
}

function add(ok, count) {
  let counts = [0, 0]
  try {
    counts = count(JSON.parse(readFileSync(report, 'utf8')))
  }
  catch {}
  passed += counts[0]
  // A test file that cannot even start has no failed test to count.
  failed += ok ? 0 : Math.max(1, counts[1])
}

function run(command) {
  const began = Date.now()
  const child = spawn(command, { shell: true, env: { ...process.env, APP_BUILD: 'dist', PLAYWRIGHT_JSON_OUTPUT_FILE: report } })
  running.add(child)
  let output = ''
  for (const stream of [child.stdout, child.stderr])
    stream.setEncoding('utf8').on('data', text => output += text)
  return new Promise(resolve => child.on('close', (code) => {
    running.delete(child)
    resolve({ ok: code === 0, output, seconds: Math.round((Date.now() - began) / 1000) })
  }))
}

function getChromium() {
  return mayInstall()
    ? 'apt-get update -q && DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends chromium-headless-shell fonts-noto-cjk'
    : 'echo "The browser tests need Chromium: install it, or name its program in CHROMIUM." && false'
}
