import type { Product } from './product'

/** A service, a size of goods, or a print. The id of a print is its number of extra photos. */
export interface Option {
  id: number
  name: string
  /** Limits for people, or for pieces of goods. */
  min: number
  max: number
  img: string
  discountText?: string
}

export interface OptionGroup {
  kind: 'service' | 'size' | 'grid'
  /** Unique within a product. */
  key: string
  title: string
  multiple: boolean
  required: boolean
  explainName?: string
  explainImg?: string
  options: Option[]
}

/** The products of a category; for a product, only itself. */
export const productsOf = (node: Product) => (node.isProduct ? [node] : node.children)

export const admits = ({ min, max }: Option, people: number) => min <= people && people <= max

/** The options of a product in their order on the page. */
export function optionGroupsOf(product: Product): OptionGroup[] {
  const { name, servicesGroups = [], retailSkus = [], gonggeServices } = product
  const groups: OptionGroup[] = [
    ...servicesGroups.map(({ id, name: groupName, services, ...group }) => ({
      ...group,
      kind: 'service' as const,
      key: String(id),
      title: name + groupName,
      options: services.map(toOption),
    })),
    {
      kind: 'size',
      key: 'size',
      title: `${name}尺寸及颜色`,
      multiple: true,
      required: true,
      options: retailSkus.map(toOption),
    },
    ...(gonggeServices ? [toGridGroup(product, gonggeServices)] : []),
  ]
  return groups.filter(({ options }) => options.length)
}

const toOption = (
  node: Pick<Product, 'id' | 'name' | 'minPeopleNum' | 'maxPeopleNum' | 'mainImg'>,
): Option => ({
  id: node.id,
  name: node.name,
  min: node.minPeopleNum,
  max: node.maxPeopleNum,
  img: node.mainImg,
})

function toGridGroup({ name, price }: Product, grids: NonNullable<Product['gonggeServices']>): OptionGroup {
  const { multiple, required, explainName, explainImg, services } = grids
  const percentages = price?.gonggePrice?.type === 'reduction' ? price.gonggePrice.discount : {}
  return {
    kind: 'grid',
    key: 'grid',
    title: name + grids.name,
    multiple,
    required,
    explainName,
    explainImg,
    options: services.map(({ key, name, jxjyNum, minPeople, maxPeople, img }) => ({
      id: jxjyNum,
      name,
      min: minPeople,
      max: maxPeople,
      img,
      discountText: key in percentages ? `${percentages[key] / 10}折` : '',
    })),
  }
}
