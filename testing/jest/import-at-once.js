/** A Babel plugin: jest has no `import()`, and an installed app has all of its code at once anyway. */
module.exports = ({ template }) => ({
  visitor: {
    CallExpression(call) {
      if (!call.get('callee').isImport()) return
      const [name] = call.node.arguments
      call.replaceWith(template.expression.ast`Promise.resolve().then(() => require(${name}))`)
    },
  },
})
