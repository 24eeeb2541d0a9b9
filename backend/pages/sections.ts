import type { Chain } from '../data'

/** A section of the front page. */
export interface Tour {
  title: string
  rows: (chain: Chain) => { what: string; value?: string; link?: string }[]
}

/** A section of the back office. */
export interface Desk {
  title: string
  rows: (chain: Chain) => DeskRow[]
}

export type Line = string | { picture: string }

export interface DeskButton {
  text: string
  /** The name of a text field before it, whose answer it is pressed with. */
  asks?: string
  press: (answer: string) => void
}

export interface DeskRow {
  /** Tells the rows of all desks apart. */
  id: string
  /** A line or several, in each column. */
  cells: (Line | Line[])[]
  link?: { text: string; to: string }
  buttons: DeskButton[]
}
