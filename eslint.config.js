import { dirname, join, relative, resolve, sep } from 'node:path'
import antfu from '@antfu/eslint-config'

// The lint tools call it, Node 20 does not have it yet.
Object.groupBy ??= (items, keyOf) => {
  const groups = {}
  for (const item of items)
    (groups[keyOf(item)] ??= []).push(item)
  return groups
}

const root = import.meta.dirname
/** The floors of the app from the ground up: a file imports from its own and from those below. */
const floors = ['phone', 'common', 'store', 'services', 'components', 'pages']
/** What stands beside the floors and knows none of them. */
const tables = ['settings', 'pageTable', 'styles', 'assets']

/** Where a file lies: `contract`, `backend` or, of the app, its floor. */
function roomOf(file) {
  const [room, floor = ''] = relative(root, file).split(sep)
  return room === 'src' ? floor.replace(/\..*/, '') : room
}

function isDown(from, to) {
  if (from === 'contract')
    return to === 'contract'
  if (from === 'backend')
    return to === 'backend' || to === 'contract'
  if (!floors.includes(from))
    return true
  return floors.includes(to) ? floors.indexOf(to) <= floors.indexOf(from) : from !== 'phone' && (to === 'contract' || tables.includes(to))
}

const arrowsRunDown = {
  create(context) {
    const from = roomOf(context.filename)
    const check = (node) => {
      const target = node.source?.value ?? node.source?.quasis?.[0].value.cooked ?? ''
      if (!/^(?:\.|@\/|@contract)/.test(target))
        return
      const to = roomOf(target.startsWith('.') ? resolve(dirname(context.filename), target) : resolve(root, target.replace('@/', 'src/').replace('@contract', 'contract')))
      if (!isDown(from, to))
        context.report({ node, message: `"${from}" knows nothing of "${to}": what it needs from there is handed to it as a function.` })
    }
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check, ImportExpression: check, TSImportType: check }
  },
}

/** Two families of endpoints share a rule of the world, not each other's code. */
const routesStandAlone = {
  create(context) {
    return {
      ImportDeclaration(node) {
        const target = relative(join(root, 'backend/routes'), resolve(dirname(context.filename), node.source.value))
        if (node.source.value.startsWith('.') && !target.startsWith('..'))
          context.report({ node, message: 'A route imports no route: what several need lies in backend/world.' })
      },
    }
  },
}

export default antfu({
  typescript: true,
  vue: true,
  markdown: false,
  yaml: false,
  toml: false,
  ignores: ['android', 'ios', 'dist'],
  rules: {
    // One loud place says what is wrong: the console stays open for the app's diagnostic lines.
    'no-console': 'off',
    'node/prefer-global/process': 'off',
    'node/prefer-global/buffer': 'off',
    'antfu/no-top-level-await': 'off',
    'vue/component-name-in-template-casing': ['error', 'kebab-case'],
    'e18e/prefer-static-regex': 'off',
    // A file reads from the top: what it is for first, its helpers below.
    'ts/no-use-before-define': ['error', { functions: false, variables: false }],
    // Calls reject with the server's reply.
    'no-throw-literal': 'off',
    'prefer-promise-reject-errors': 'off',
    'style/max-statements-per-line': 'off',
  },
}, {
  // They stand in forms as well, which a button sends unless it says otherwise.
  files: ['src/components/zv/**'],
  rules: { 'vue/html-button-has-type': 'error' },
}, {
  files: ['{src,contract,backend}/**/*.{ts,vue}'],
  // Tests may look at both sides.
  ignores: ['**/*.test.ts'],
  plugins: { house: { rules: { 'arrows-run-down': arrowsRunDown, 'routes-stand-alone': routesStandAlone } } },
  rules: { 'house/arrows-run-down': 'error' },
}, {
  files: ['backend/routes/**/*.ts'],
  ignores: ['**/index.ts', '**/*.test.ts'],
  rules: { 'house/routes-stand-alone': 'error' },
})
