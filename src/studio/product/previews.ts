/** What a card shows of the product that it opens. */
export interface ProductPreview {
  name?: string
  /** The address as the card has asked for it: that picture is on the phone already. */
  img?: string
}

/** By the product's id. A card leaves one here before it opens the page. */
export const previews = new Map<string, ProductPreview>()
