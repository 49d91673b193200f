import antfu from '@antfu/eslint-config'

// The lint tools call it, Node 20 does not have it yet.
Object.groupBy ??= (items, keyOf) => {
  const groups = {}
  for (const item of items)
    (groups[keyOf(item)] ??= []).push(item)
  return groups
}

/** The floors of the app from the ground up: a file imports from its own and from those below. */
const floors = ['phone', 'common', 'store', 'services', 'components', 'pages']

const arrowsRunDown = floors.slice(0, -1).map((floor, level) => {
  const above = String.raw`^(@|\.\.(/\.\.)*)/(${floors.slice(level + 1).join('|')})(/|$)`
  const message = `What lies above ${floor} is handed to it as a function.`
  return {
    files: [`src/${floor}/**`],
    rules: {
      'no-restricted-imports': ['error', { patterns: [
        { regex: above, message },
        ...level ? [] : [{ regex: '^@(/|contract)', message: 'The phone knows nothing of the app.' }],
      ] }],
      'no-restricted-syntax': ['error', { selector: `ImportExpression[source.value=/${above.replaceAll('/', '\\u002F')}/]`, message }],
    },
  }
})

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
}, ...arrowsRunDown)
