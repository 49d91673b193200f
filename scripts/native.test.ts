/*
 * Runs the project's scripts as processes of their own and checks the files, exit codes and
 * messages they leave. The tests share one temporary folder, where the sources are links into the
 * project and the native folders are made afresh. Within a test the order matters: the first run
 * makes a native project, and later lines alter it to see it refused.
 */
import { spawnSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { delimiter, join, resolve } from 'node:path'
import { afterAll, beforeAll, expect, it } from 'vitest'

// A project of its own, as the native folders lie beside the sources.
const folder = mkdtempSync(join(tmpdir(), 'zolvan-'))
const read = (file: string) => readFileSync(join(folder, file), 'utf8')

/**
 * The script gets no variables but these, so addresses set in the caller's shell can't change a
 * result. The project's programs come first on the PATH, as `cap` is called by name. `script` is
 * split at spaces, so no argument may hold one.
 */
function run(script: string, env = {}) {
  const PATH = [resolve('node_modules/.bin'), process.env.PATH].join(delimiter)
  const { status, stdout, stderr } = spawnSync('node', script.split(' '), { cwd: folder, encoding: 'utf8', env: { PATH, HOME: folder, ...env } })
  return { status, output: stdout + stderr }
}

beforeAll(() => {
  for (const name of ['capacitor.config.ts', 'package.json', 'native', 'node_modules', 'scripts', 'src'])
    symlinkSync(resolve(name), join(folder, name))
  // A real folder with a bare page, so that no build is needed first.
  mkdirSync(join(folder, 'dist'))
  writeFileSync(join(folder, 'dist/index.html'), '<head></head>')
})
// This removes the links, not the sources they point to.
afterAll(() => rmSync(folder, { recursive: true }))

it('makes an Android project that Google takes, finds the camera, takes no login to another phone and turns old web views away', () => {
  expect(run('scripts/native.js android')).toMatchObject({ status: 0, output: expect.not.stringContaining('was there before') })
  expect(read('android/variables.gradle')).toContain('targetSdkVersion = 36')
  expect(read('android/app/src/main/java/com/zolvan/app/MainActivity.java')).toContain('EdgeToEdge.enable(this)')
  const manifest = read('android/app/src/main/AndroidManifest.xml')
  expect(manifest).toContain('<action android:name="android.media.action.VIDEO_CAPTURE" />')
  expect(manifest).toContain('android:dataExtractionRules="@xml/data_extraction_rules"')
  expect(read('android/app/src/main/res/xml/data_extraction_rules.xml')).toContain('<device-transfer>')
  const { android, server } = JSON.parse(read('android/app/src/main/assets/capacitor.config.json'))
  expect(android).toEqual({ minWebViewVersion: 101 })
  expect(readFileSync(`public/${server.errorPath}`, 'utf8')).toContain('WebView')
  // The folder exists by now, so this run syncs instead of adding, and says so.
  expect(run('scripts/native.js android')).toMatchObject({ status: 0, output: expect.stringContaining('was there before') })
  // 35 is the newest version that still counts as outdated, so the script stops before it calls
  // `cap`.
  writeFileSync(join(folder, 'android/variables.gradle'), 'targetSdkVersion = 35')
  expect(run('scripts/native.js android')).toMatchObject({ status: 1, output: expect.stringContaining('delete it') })
})

it('makes an iOS project that Apple takes, with scenes, for the systems that can read the app', () => {
  expect(run('scripts/native.js ios').status).toBe(0)
  // There it would stand for every page whose loading is broken off, as an update does.
  expect(read('ios/App/App/capacitor.config.json')).not.toContain('errorPath')
  expect(read('ios/App/App/Info.plist')).toContain('UIApplicationSceneManifest')
  const project = read('ios/App/App.xcodeproj/project.pbxproj')
  // The target stands in the project several times. The set shrinks to one entry only if each was
  // replaced.
  expect(new Set(project.match(/IPHONEOS_DEPLOYMENT_TARGET = .*/g))).toEqual(new Set(['IPHONEOS_DEPLOYMENT_TARGET = 16.4;']))
  // `[^)]*` can't leave the list of files in that phase, so a mention elsewhere in the project
  // doesn't pass.
  expect(project).toMatch(/PBXResourcesBuildPhase;[^)]*PrivacyInfo\.xcprivacy in Resources/)
  expect(read('ios/App/App/PrivacyInfo.xcprivacy')).toContain('NSPrivacyAccessedAPITypes')
  // Its presence is enough, even when empty.
  writeFileSync(join(folder, 'ios/App/Podfile'), '')
  expect(run('scripts/native.js ios')).toMatchObject({ status: 1, output: expect.stringContaining('delete it') })
})

it('packs no app that would look for some of its servers on the phone', () => {
  const names = ['BASE', 'MEDIA', 'WEB_SOCKET', 'MAP_SERVICE', 'CALL_ROOM'].map(name => `VITE_${name}_URL`)
  expect(run('scripts/addresses.js')).toMatchObject({ status: 0, output: expect.stringContaining('only show itself') })
  const { status, output } = run('scripts/addresses.js', { VITE_BASE_URL: 'https://a.example' })
  // With only the first address set, the script must fail and name the other four. Sorting leaves
  // their order in the message free.
  expect([status, output.match(/VITE_\w+/g)?.sort()]).toEqual([1, names.slice(1).sort()])
  writeFileSync(join(folder, '.env'), names.map(name => `${name}=https://a.example`).join('\n'))
  expect(run('scripts/addresses.js')).toEqual({ status: 0, output: '' })
})
