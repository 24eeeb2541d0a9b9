import type { Chain } from '../data'

/** A section of the front page, with examples and links. */
export interface Tour {
  title: string
  rows: (chain: Chain) => { what: string; value?: string; link?: string }[]
}

/** A section of the back office, with a row for each case. */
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
