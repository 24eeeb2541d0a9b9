import type { Component } from 'vue'
import { addressOf, findPage, type PageRow, type RouteName } from './table'

const loaded = new Map<PageRow, Component>()

/** A page whose code is at hand is drawn in the frame of the tap. */
export const loadedScreen = (row: PageRow) => loaded.get(row)

export async function loadScreen(row: PageRow) {
  const { default: screen } = await row.screen()
  loaded.set(row, screen)
  return screen
}

/** Fetches the code of the page at an address. What cannot be had now is asked for again when the page opens. */
export async function preloadAddress(address: string) {
  const row = findPage(address.split('?')[0])?.row
  if (row) await loadScreen(row).catch(() => {})
}

/** For the page that the customer is about to open. */
export const preloadRoute = (name: RouteName) => void preloadAddress(addressOf(name))
