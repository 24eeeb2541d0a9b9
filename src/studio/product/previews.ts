/** What a product's page can show before it has loaded. */
interface ProductPreview {
  name?: string
  /** The address exactly as the card requested it, so that the picture comes from the cache. */
  img?: string
}

/** By product id. Cards add an entry before they open the page. */
export const previews = new Map<string, ProductPreview>()
