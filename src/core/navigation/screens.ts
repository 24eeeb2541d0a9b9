import type { Component } from 'vue'
import { addressOf, findPage, type PageRow, type RouteName } from './table'

const loaded = new Map<PageRow, Component>()

/** The page's component if its code is already loaded, so that it renders without delay. */
export const loadedScreen = (row: PageRow) => loaded.get(row)

export async function loadScreen(row: PageRow) {
  const { default: screen } = await row.screen()
  loaded.set(row, screen)
  return screen
}

/** Loads the code of a page in advance. After a failure, it is loaded again when the page opens. */
export async function preloadAddress(address: string) {
  const row = findPage(address.split('?')[0])?.row
  if (row) await loadScreen(row).catch(() => {})
}

/** Loads the code of a page that the customer is about to open. */
export const preloadRoute = (name: RouteName) => void preloadAddress(addressOf(name))
