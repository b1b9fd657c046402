const fs = require('node:fs')
const path = require('node:path')
const ts = require('typescript')

const src = path.resolve(require.resolve('../package.json'), '../src')

/** The packages that run in Node as they do on the phone. */
const PLAIN_PACKAGES = ['zod']

const isOwn = (name) => name.startsWith('.') || name.startsWith('@/')

function resolve(name, from) {
  const base = name.startsWith('@/')
    ? path.join(src, name.slice(2))
    : path.resolve(path.dirname(from), name)
  return ['.ts', '.tsx', '/index.ts'].map((end) => base + end).find(fs.existsSync)
}

/** What a file loads when it runs: an import of types alone is gone by then. */
function loadedBy(file) {
  const compilerOptions = { module: ts.ModuleKind.ESNext, jsx: ts.JsxEmit.ReactJSX }
  const text = fs.readFileSync(file, 'utf8')
  const { outputText } = ts.transpileModule(text, { fileName: file, compilerOptions })
  return ts.preProcessFile(outputText).importedFiles.map(({ fileName }) => fileName)
}

/** The imports by which a file reaches a package that is not plain; undefined when none does. */
function wayToThePhone(file, seen = new Set()) {
  if (!file || seen.has(file)) return undefined
  seen.add(file)
  for (const name of loadedBy(file)) {
    if (PLAIN_PACKAGES.includes(name)) continue
    const rest = isOwn(name) ? wayToThePhone(resolve(name, file), seen) : []
    if (rest) return [name, ...rest]
  }
  return undefined
}

/** The linter's rule that the server takes from `src` only files that run without the phone. */
module.exports = {
  create(context) {
    function check({ source, importKind, exportKind }) {
      if (!source || !isOwn(source.value) || [importKind, exportKind].includes('type')) return
      const file = resolve(source.value, context.filename)
      const way = file?.startsWith(src) && wayToThePhone(file)
      if (!way) return
      const message = `The server imports only plain rules from src. This file loads ${way.join(' → ')}.`
      context.report({ node: source, message })
    }
    return { ImportDeclaration: check, ExportNamedDeclaration: check, ExportAllDeclaration: check }
  },
}
