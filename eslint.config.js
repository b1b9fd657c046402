const expo = require('eslint-config-expo/flat')
const prettier = require('eslint-config-prettier')

/** From the top down: a layer imports only from those below it. */
const layers = ['app', 'features', 'shell', 'ui', 'lib', 'platform']

const layerZones = layers.flatMap((layer, index) =>
  index === 0
    ? []
    : [
        {
          target: `./src/${layer}`,
          from: layers.slice(0, index).map((upper) => `./src/${upper}`),
          message: 'Imports run one way: app → features → shell → ui → lib → platform.',
        },
      ],
)

const fs = require('node:fs')
const path = require('node:path')
const featuresFolder = path.join(__dirname, 'src/features')
const features = fs
  .readdirSync(featuresFolder, { withFileTypes: true })
  .flatMap((entry) => (entry.isDirectory() ? [entry.name] : []))

/** Refused writes have an entry file of their own, so that an area's index.ts loads no form. */
const entryFilesFor = (feature) => [
  'index.ts',
  ...(feature === 'refused-writes' ? ['refused.ts'] : []),
]

const featureZones = features.map((feature) => ({
  target: `./src/features/${feature}`,
  from: './src/features',
  except: [
    `./${feature}`,
    ...features.flatMap((other) => entryFilesFor(feature).map((file) => `./${other}/${file}`)),
  ],
  message: 'One feature uses another only through its index.ts.',
}))

const ITERATOR_HELPERS = 'map|filter|flatMap|forEach|reduce|find|some|every|take|drop|toArray'

/** The browser and Node accept these, so no test would notice them. */
const notOnThePhone = [
  {
    selector: 'MemberExpression[property.name="toSorted"]',
    message: "The phone's engine lacks toSorted: write [...rows].sort(…).",
  },
  {
    selector: 'MemberExpression[object.name=/^(Object|Map)$/][property.name="groupBy"]',
    message: "The phone's engine lacks groupBy.",
  },
  {
    selector: `MemberExpression[property.name=/^(${ITERATOR_HELPERS})$/] > CallExpression.object[callee.property.name=/^(keys|values|entries|matchAll)$/][callee.object.name!="Object"], MemberExpression[object.name="Iterator"]`,
    message: "The phone's engine lacks iterator helpers: make an array first, [...map.values()].",
  },
  {
    selector: 'MemberExpression[property.name=/^(localeCompare$|toLocale)/]',
    message: 'On Android each call crosses into Java: use compareDates, < or ui/format.',
  },
]

/** The compiler checks no names in such an object: a misspelt one would be sent, or leave a property unset. */
const notChecked = [
  {
    selector: 'ObjectExpression > SpreadElement > ObjectExpression',
    message: 'Write the properties plainly: the compiler checks no names in …{ }.',
  },
  {
    selector: 'JSXSpreadAttribute > ObjectExpression',
    message: 'Write the properties plainly: the compiler checks no names in {...{ }}.',
  },
]

/** Otherwise a form would begin with the date of the day on which it was first drawn. */
const FIRST_VALUES =
  ':matches(JSXAttribute[name.name=/^(empty|prefill)$/] > JSXExpressionContainer, VariableDeclarator[id.name=/^empty/])'
const datedTooEarly = [
  {
    selector: `${FIRST_VALUES} > :not(ArrowFunctionExpression) CallExpression[callee.name="today"]`,
    message: 'Give the first values as a function, () => …: it runs at each opening.',
  },
]

/** The exception is for tests, which sign in with the demonstration password. */
const serverZone = {
  target: './src',
  from: './server',
  except: ['./seed/demo-password.ts'],
  message: 'The app and its server meet over the network alone.',
}

module.exports = [
  {
    ignores: ['node_modules/', 'dist/', 'android/', '.expo/', '.data/', '.cache/', 'test-results/'],
  },
  ...expo,
  prettier,
  {
    rules: {
      'import/no-cycle': 'error',
      'import/no-restricted-paths': [
        'error',
        { zones: [...layerZones, ...featureZones, serverZone] },
      ],
      'import/no-default-export': 'error',
      'import/no-mutable-exports': 'error',
      'react-hooks/exhaustive-deps': 'error',
      'no-restricted-syntax': ['error', ...notChecked],
      eqeqeq: ['error', 'smart'],
      'no-console': ['error', { allow: ['warn', 'error'] }],
    },
  },
  {
    files: ['**/src/app/**', '*.config.*', 'journeys/build.ts'],
    rules: { 'import/no-default-export': 'off' },
  },
  {
    files: ['src/**'],
    rules: { 'no-restricted-syntax': ['error', ...notChecked, ...notOnThePhone, ...datedTooEarly] },
  },
  { files: ['*.config.js'], languageOptions: { globals: { __dirname: 'readonly' } } },
  {
    files: ['server/**', 'scripts/**'],
    rules: { 'no-console': 'off', 'expo/no-env-var-destructuring': 'off' },
  },
]
