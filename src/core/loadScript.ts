const scripts = new Map<string, Promise<void>>()

/** Loads a script of another host once. A failed script is loaded again on the next call. */
export function loadScript(src: string): Promise<void> {
  const known = scripts.get(src)
  if (known) return known
  const script = Object.assign(document.createElement('script'), { src })
  const loaded = new Promise<void>((resolve, reject) => {
    script.onload = () => resolve()
    script.onerror = () => {
      scripts.delete(src)
      script.remove()
      reject(new Error(`cannot load ${src}`))
    }
  })
  scripts.set(src, loaded)
  document.head.append(script)
  return loaded
}
