// For iOS 15 and Chrome 88. Inlined into index.html.

type Test = (item: unknown, index: number, list: unknown[]) => unknown

const add = (host: object, name: string, value: unknown) =>
  name in host || Object.defineProperty(host, name, { value, writable: true, configurable: true })

function at(this: ArrayLike<unknown>, index: number) {
  return this[index < 0 ? this.length + index : index]
}
add(Array.prototype, 'at', at)
add(String.prototype, 'at', at)

add(Array.prototype, 'findLast', function (this: unknown[], test: Test) {
  for (let index = this.length; index--;) if (test(this[index], index, this)) return this[index]
})

add(Object, 'hasOwn', (object: object, key: PropertyKey) => Object.prototype.hasOwnProperty.call(object, key))

// sets the attribute, for which `theme.css` disables taps
if (!('inert' in HTMLElement.prototype))
  Object.defineProperty(HTMLElement.prototype, 'inert', {
    set(this: HTMLElement, isInert: boolean) {
      this.toggleAttribute('inert', isInert)
    },
  })
