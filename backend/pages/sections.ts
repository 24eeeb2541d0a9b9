import type { Chain } from '../data'

export interface Tour {
  title: string
  rows: (chain: Chain) => { what: string; value?: string; link?: string }[]
}

export interface Desk {
  title: string
  rows: (chain: Chain) => DeskRow[]
}

export type Line = string | { picture: string }

export interface DeskButton {
  text: string
  /** Shows a text field with this label, and sends its value. */
  asks?: string
  press: (answer: string) => void
}

export interface DeskRow {
  /** Unique across all desks. */
  id: string
  /** The text of each column. */
  cells: (Line | Line[])[]
  link?: { text: string; to: string }
  buttons: DeskButton[]
}
