import { spawnSync } from 'node:child_process'
import { copyFileSync, cpSync, existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'

// `native.js android` or `native.js ios`: puts the built app into its native project, which is made on first use.

const platform = process.argv[2]
const { version, versionCode, oldest } = JSON.parse(readFileSync('package.json', 'utf8'))

// What the app may ask of the phone, and the other apps that it looks for: systems tell only of those named here.
const permissions = ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION', 'CAMERA', 'RECORD_AUDIO', 'MODIFY_AUDIO_SETTINGS']
const packages = ['com.autonavi.minimap', 'com.eg.android.AlipayGphone', 'com.tencent.mm']
const schemes = ['alipay', 'weixin']
const reasons = {
  NSLocationWhenInUseUsageDescription: '用于推荐附近的人、场馆和活动',
  NSLocationAlwaysAndWhenInUseUsageDescription: '用于推荐附近的人、场馆和活动',
  NSCameraUsageDescription: '用于拍摄照片和视频',
  NSPhotoLibraryUsageDescription: '用于选择要发送或发布的照片和视频',
  NSPhotoLibraryAddUsageDescription: '用于将图片保存到相册',
  NSMicrophoneUsageDescription: '用于语音消息、录制视频和通话',
}

const isNew = !existsSync(platform)
if (!isNew && isOutdated()) {
  console.error(`The folder ${platform}/ was made by an older Capacitor and can't be used any more: delete it and run this again.`)
  process.exit(1)
}
// Capacitor says itself what it misses, like a newer Node.
if (spawnSync(`cap ${isNew ? 'add' : 'sync'} ${platform}`, { shell: true, stdio: 'inherit' }).status !== 0)
  process.exit(1)
if (platform === 'android')
  setUpAndroid()
else
  setUpIos()
if (!isNew)
  console.log(`The folder ${platform}/ was there before: it has the new app and its versions. For permissions, texts, icons and colours as they are now, delete it and run this again.`)

function isOutdated() {
  return platform === 'android' ? /targetSdkVersion = 3[0-5]/.test(readFileSync('android/variables.gradle', 'utf8')) : existsSync('ios/App/Podfile')
}

function setUpAndroid() {
  const manifest = 'android/app/src/main/AndroidManifest.xml'
  // What the app stores names its person and their login: it stays on the phone.
  edit(manifest, ['android:allowBackup="true"', 'android:allowBackup="false"'])
  edit('android/app/build.gradle', [/versionCode \d+/, `versionCode ${versionCode}`], [/versionName ".*"/, `versionName "${version}"`])
  if (!isNew)
    return
  cpSync('native/android', 'android/app/src/main', { recursive: true })
  replacePictures('android/app/src/main/res', /ic_launcher(?:_round)?\.png$/, 'native/icon.png')
  edit(manifest, ['<application', '<application\n        android:dataExtractionRules="@xml/data_extraction_rules"'], ['<activity', '<activity\n            android:screenOrientation="sensorPortrait"'], ['</manifest>', [
    ...permissions.map(name => `    <uses-permission android:name="android.permission.${name}" />`),
    '    <queries>',
    // Capacitor looks for a camera that films.
    '        <intent><action android:name="android.media.action.VIDEO_CAPTURE" /></intent>',
    ...packages.map(name => `        <package android:name="${name}" />`),
    '    </queries>',
    '</manifest>',
  ].join('\n')])
}

function setUpIos() {
  const project = 'ios/App/App.xcodeproj/project.pbxproj'
  edit(project, [/IPHONEOS_DEPLOYMENT_TARGET = .*;/g, `IPHONEOS_DEPLOYMENT_TARGET = ${oldest.ios};`], [/CURRENT_PROJECT_VERSION = .*;/g, `CURRENT_PROJECT_VERSION = ${versionCode};`], [/MARKETING_VERSION = .*;/g, `MARKETING_VERSION = ${version};`])
  if (!isNew)
    return
  cpSync('native/ios', 'ios/App/App', { recursive: true })
  // Xcode packs only what the project lists, in the same four places as this neighbour.
  edit(project, [/.*config\.xml.*\n/g, line => line + line.replaceAll('config.xml', 'PrivacyInfo.xcprivacy').replaceAll('2FAD976', '2FAD977')])
  replacePictures('ios/App/App/Assets.xcassets', /AppIcon.*\.png$/, 'native/icon.png')
  replacePictures('ios/App/App/Assets.xcassets', /splash.*\.png$/, 'native/splash.png')
  edit('ios/App/App/Info.plist', ['<string>en</string>', '<string>zh_CN</string>'], [/\s*<string>UIInterfaceOrientationLandscape\w+<\/string>/g, ''], ['<dict>', [
    '<dict>',
    // The app has one look, a light one, and stands upright: an iPad must not put it beside another app.
    '\t<key>UIUserInterfaceStyle</key>\n\t<string>Light</string>',
    '\t<key>UIRequiresFullScreen</key>\n\t<true/>',
    ...Object.entries(reasons).map(([key, reason]) => `\t<key>${key}</key>\n\t<string>${reason}</string>`),
    '\t<key>LSApplicationQueriesSchemes</key>',
    `\t<array>${schemes.map(name => `<string>${name}</string>`).join('')}</array>`,
  ].join('\n')])
}

function edit(file, ...changes) {
  const text = readFileSync(file, 'utf8')
  writeFileSync(file, changes.reduce((text, [from, to]) => text.replace(from, to), text))
}

function replacePictures(folder, name, picture) {
  for (const file of readdirSync(folder, { recursive: true }).filter(file => name.test(file)))
    copyFileSync(picture, `${folder}/${file}`)
}
