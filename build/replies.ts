/**
 * Checks the stand-in's replies: every call in `src` must have a handler in `backend/areas` that returns the
 * type of the call. Part of `npm run check`.
 */
import { relative, resolve } from 'node:path'
import ts from 'typescript'

const METHODS: Record<string, string> = { get: 'GET', read: 'POST', post: 'POST', put: 'PUT', del: 'DELETE' }
const REQUESTS = resolve('src/core/request.ts')
const IMPORTS_REQUESTS = /from '(@\/core|\.)\/request'/

const sourcesIn = (folder: string) =>
  ts.sys.readDirectory(resolve(folder), ['.ts', '.vue']).filter(file => !file.endsWith('.test.ts'))
// calls that no page uses need no reply
const callers = sourcesIn('src').filter(
  file => !file.endsWith('/unusedApi.ts') && IMPORTS_REQUESTS.test(ts.sys.readFile(file)!),
)
const areas = sourcesIn('backend/areas')

const { config } = ts.readConfigFile('tsconfig.json', ts.sys.readFile)
const { options } = ts.parseJsonConfigFileContent(config, ts.sys, process.cwd())
const program = ts.createProgram([...callers, ...areas], options)
const checker = program.getTypeChecker()

const problems: string[] = []
function placeOf(node: ts.Node) {
  const file = node.getSourceFile()
  return `${relative('.', file.fileName)}:${file.getLineAndCharacterOfPosition(node.getStart()).line + 1}`
}
const complain = (node: ts.Node, text: string) => void problems.push(`${placeOf(node)}  ${text}`)

function visit(node: ts.Node, see: (node: ts.Node) => void) {
  see(node)
  node.forEachChild(child => visit(child, see))
}

/** The value of a literal, a constant, or a template with constants. */
function textOf(node: ts.Expression) {
  const type = checker.getTypeAtLocation(node)
  return type.isStringLiteral() ? type.value : undefined
}

function findHandlers() {
  const handlers = new Map<string, ts.Expression>()
  for (const file of areas) {
    visit(program.getSourceFile(file)!, node => {
      if (!ts.isPropertyAssignment(node) || ts.isIdentifier(node.name)) return
      const call = ts.isComputedPropertyName(node.name) ? textOf(node.name.expression) : node.name.text
      if (!call || !/^[A-Z]+ \//.test(call)) return
      if (handlers.has(call)) complain(node, `${call} is also answered at ${placeOf(handlers.get(call)!)}.`)
      handlers.set(call, node.initializer)
    })
  }
  return handlers
}

function methodOf({ expression }: ts.CallExpression) {
  const named = checker.getSymbolAtLocation(expression)
  const symbol = named && named.flags & ts.SymbolFlags.Alias ? checker.getAliasedSymbol(named) : named
  const file = symbol?.valueDeclaration?.getSourceFile().fileName
  return file && resolve(file) === REQUESTS ? METHODS[symbol.name] : undefined
}

const isUntyped = (type: ts.Type) => !!(type.flags & (ts.TypeFlags.Any | ts.TypeFlags.Unknown))
const elementOf = (type: ts.Type) => (checker.isArrayType(type) ? type.getNumberIndexType() : undefined)

/** The first field with a wrong type. */
function difference(given: ts.Type, expected: ts.Type, field = 'reply'): string | undefined {
  if (checker.isTypeAssignableTo(given, expected)) return
  const [has, wants] = [given, expected].map(type => checker.getNonNullableType(type))
  const [element, wanted] = [has, wants].map(elementOf)
  const inside =
    element && wanted
      ? difference(element, wanted, `${field}[]`)
      : has.flags & wants.flags & ts.TypeFlags.Object && !element && !wanted
        ? differentField(has, wants, field)
        : undefined
  return inside ?? `${field} is ${checker.typeToString(given)}, not ${checker.typeToString(expected)}`
}

function differentField(given: ts.Type, expected: ts.Type, field: string) {
  for (const wanted of expected.getProperties()) {
    const name = `${field}.${wanted.name}`
    const found = given.getProperty(wanted.name)
    if (!found && !(wanted.flags & ts.SymbolFlags.Optional)) return `${name} is missing`
    const text = found && difference(checker.getTypeOfSymbol(found), checker.getTypeOfSymbol(wanted), name)
    if (text) return text
  }
}

function checkCall(call: ts.CallExpression, method: string) {
  const path = textOf(call.arguments[0])
  if (!path)
    return complain(
      call,
      'Write the path as a text, or as a template of constants. This check cannot read other paths.',
    )
  const expected = call.typeArguments && checker.getTypeFromTypeNode(call.typeArguments[0])
  if (!expected || isUntyped(elementOf(expected) ?? expected)) {
    return complain(call, 'Give the reply a type: `void` if it is not used.')
  }
  const name = `${method} ${path}`
  const handler = handlers.get(name)
  if (!handler) return complain(call, `Nothing in backend/areas answers ${name}.`)
  if (expected.flags & ts.TypeFlags.Void) return

  const [signature] = checker.getTypeAtLocation(handler).getCallSignatures()
  const given = signature && checker.getAwaitedType(signature.getReturnType())
  if (!given || isUntyped(elementOf(given) ?? given)) {
    return complain(handler, `Give the handler of ${name} a return type.`)
  }
  const text = difference(given, expected)
  if (text) complain(handler, `${name} answers with another type than ${placeOf(call)} expects: ${text}.`)
}

const handlers = findHandlers()
let calls = 0
for (const file of callers) {
  const source = program.getSourceFile(file)
  if (!source) problems.push(`${relative('.', file)}  A call of the back end belongs in an api.ts.`)
  else {
    visit(source, node => {
      const method = ts.isCallExpression(node) && methodOf(node)
      if (!method) return
      calls++
      checkCall(node, method)
    })
  }
}

if (!calls) problems.push('No call of the back end was found.')
console.log(problems.join('\n') || `The stand-in answers all ${calls} calls with the right types.`)
process.exitCode = problems.length ? 1 : 0
