import type { Product } from './product'

/** A service, a size of goods, or a grid; a grid's id is the number of photos that it adds. */
export interface Option {
  id: number
  name: string
  /** For so many people; of a size, so many pieces. */
  min: number
  max: number
  img: string
  discountText?: string
}

export interface OptionGroup {
  kind: 'service' | 'size' | 'grid'
  /** Tells the groups of one product apart. */
  key: string
  title: string
  multiple: boolean
  required: boolean
  explainName?: string
  explainImg?: string
  options: Option[]
}

/** What there is to pick in a category; a product by itself is the only choice. */
export const productsOf = (node: Product) => (node.isProduct ? [node] : node.children)

export const admits = ({ min, max }: Option, people: number) => min <= people && people <= max

/** What can be chosen of a product, in the order in which it is offered. */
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
