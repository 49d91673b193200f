import { spawn } from 'node:child_process'
import { existsSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { findChromium, mayInstall } from './browser.js'

// `npm test` checks everything; `npm test -- chat` runs the unit and browser tests whose file names hold a word, with types and lint beside them.
const words = process.argv.slice(2)
const reports = { unit: 'node_modules/.cache/unit.json', browser: 'node_modules/.cache/browser.json' }
const running = new Set()
let passed = 0
let failed = 0
/** Tests that passed at a later try. */
const unsteady = []

Object.values(reports).forEach(report => rmSync(report, { force: true }))
const inBrowser = !words.length || readdirSync('tests').some(file => /\.(?:test|spec)\.ts$/.test(file) && words.some(word => file.includes(word)))

const unitTests = check('unit tests', `vitest run ${words.join(' ')} --passWithNoTests --reporter=default --reporter=json --outputFile.json=${reports.unit}`, countUnitTests)
const browserTests = inBrowser && Promise.all([
  check('build', 'vite build'),
  findChromium() || check('chromium', getChromium()),
]).then(() =>
  // Playwright looks through whole paths, and the project may lie in a folder with that word.
  check('browser tests', `playwright test ${words.map(word => `"tests/[^/]*${word}"`).join(' ')} --reporter=list,json`, countBrowserTests))
// What has not changed since the last run is not looked at again.
const source = Promise.all([
  check('types', 'vue-tsc --noEmit --incremental --tsBuildInfoFile node_modules/.cache/types.json'),
  check('lint', 'eslint . --cache --cache-location node_modules/.cache/eslint/'),
])
await Promise.all([unitTests, browserTests])
if (!passed) {
  console.log(`No test fits ${words.join(' ')}.`)
  end(1)
}
await source
end(0)

/** Runs beside the others and tells of itself once it is done; the first failure ends everything. */
async function check(name, command, count) {
  const { ok, output, seconds } = await run(command)
  console.log(`${ok ? '✓' : '✗'} ${name} (${seconds} s)`)
  if (!ok)
    console.log(output)
  if (count) {
    const before = failed
    count()
    // A test file that cannot even start has no failed test to count.
    if (!ok)
      failed = Math.max(failed, before + 1)
  }
  if (!ok)
    end(1)
}

function countUnitTests() {
  const { numPassedTests = 0, numFailedTests = 0 } = read(reports.unit)
  passed += numPassedTests
  failed += numFailedTests
}

function countBrowserTests() {
  const { stats = { expected: 0, flaky: 0, unexpected: 0 }, suites = [] } = read(reports.browser)
  passed += stats.expected + stats.flaky
  failed += stats.unexpected
  for (const { file, line, title, tests } of suites.flatMap(specsOf)) {
    const flaky = tests.find(({ status }) => status === 'flaky')
    if (flaky)
      unsteady.push(`${file}:${line} ${title}\n${flaky.results[0].errors.map(({ message }) => message).join('\n')}`)
  }
}

function specsOf({ specs = [], suites = [] }) {
  return [...specs, ...suites.flatMap(specsOf)]
}

function read(report) {
  return existsSync(report) ? JSON.parse(readFileSync(report, 'utf8')) : {}
}

function end(code) {
  running.forEach(child => child.kill())
  if (unsteady.length)
    console.log(`\nPassed only at a second try, which is a fault to be mended before other work:\n\n${unsteady.join('\n\n')}\n`)
  console.log(`${passed} passed, ${failed} failed`)
  process.exit(code)
}

function run(command) {
  const began = Date.now()
  const child = spawn(command, { shell: true, env: { ...process.env, APP_BUILD: 'dist', PLAYWRIGHT_JSON_OUTPUT_FILE: reports.browser } })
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
