import { mkdir, writeFile } from 'node:fs/promises'
import { realFile } from '../backend/pictures/files'

const NAMES = ['home', 'product', 'order', 'mine'].flatMap(name => [name, `${name}_cur`])

/** Adds the tab bar's icons to the package, so that they are shown without a network. */
export async function addTabIcons(folder: string) {
  const imageHost = process.env.VITE_IMAGE_HOST?.replace(/\/+$/, '')
  await mkdir(folder, { recursive: true })
  for (const name of [...NAMES, 'custom-topping']) {
    const path = `/tabbar/${name}.png`
    const file = imageHost ? await download(imageHost + path) : (await realFile(`/app${path}`, '')).body
    await writeFile(`${folder}/${name}.png`, file)
  }
}

async function download(address: string) {
  const reply = await fetch(address).catch(failure => {
    throw new Error(`The picture ${address} cannot be loaded.`, { cause: failure })
  })
  if (!reply.ok) throw new Error(`The picture ${address} is missing: ${reply.status}`)
  return new Uint8Array(await reply.arrayBuffer())
}
