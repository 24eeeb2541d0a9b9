import { computed, reactive } from 'vue'
import { usePage } from './stack'
import type { PageParams } from './table'

/** Reads one parameter of an address, which may be missing or broken. */
type Kind<T> = (value: string | boolean | undefined) => T

/** Empty when it is missing. */
export const text: Kind<string> = value => String(value ?? '')

/** 0 when it is missing or no number. */
export const number: Kind<number> = value => numberOr(0)(value)

/** The id of something that need not be there. Links from outside write 0 for none. */
export const idOrNone: Kind<number | undefined> = value => number(value) || undefined

/** False when it is missing. Links from outside also write it as "1" or "0". */
export const flag: Kind<boolean> = value => flagOr(false)(value)

export const textOr =
  <Otherwise>(otherwise: Otherwise): Kind<string | Otherwise> =>
  value =>
    text(value) || otherwise

export const numberOr =
  <Otherwise>(otherwise: Otherwise): Kind<number | Otherwise> =>
  value =>
    typeof value === 'string' && value.trim() && Number.isFinite(Number(value)) ? Number(value) : otherwise

export const flagOr =
  <Otherwise>(otherwise: Otherwise): Kind<boolean | Otherwise> =>
  value =>
    value === undefined || value === '' ? otherwise : value !== false && value !== '0'

export const oneOf =
  <const Choice extends string, const Otherwise = undefined>(
    choices: readonly Choice[],
    otherwise?: Otherwise,
  ): Kind<NoInfer<Choice | Otherwise>> =>
  value =>
    choices.find(choice => choice === text(value)) ?? (otherwise as Otherwise)

type Kinds = Record<string, Kind<unknown>>
export type ParamsOf<Of extends Kinds> = { readonly [Name in keyof Of]: ReturnType<Of[Name]> }

/** For parameters that are not those of the page around: of a link, of a navigation. */
export const readParams = <Of extends Kinds>(kinds: Of, params: PageParams) =>
  Object.fromEntries(Object.entries(kinds).map(([name, kind]) => [name, kind(params[name])])) as ParamsOf<Of>

/**
 * The parameters of the page, each by its kind: `const { id } = useParams({ id: number })`. A tab page can be
 * opened again with others: it keeps the record whole, which follows them.
 */
export function useParams<Of extends Kinds>(kinds: Of) {
  const page = usePage()
  const values = Object.entries(kinds).map(([name, kind]) => [name, computed(() => kind(page.params[name]))])
  return reactive(Object.fromEntries(values)) as ParamsOf<Of>
}
