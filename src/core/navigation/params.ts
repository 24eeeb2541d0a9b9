import { computed, reactive } from 'vue'
import { usePage } from './stack'
import type { PageParams } from './table'

/** Converts a parameter, which can be missing or invalid. */
type Kind<T> = (value: string | boolean | undefined) => T

/** Default: empty. */
export const text: Kind<string> = value => String(value ?? '')

/** Default: 0. */
export const number: Kind<number> = value => numberOr(0)(value)

/** An optional id. Some links use 0 for none. */
export const idOrNone: Kind<number | undefined> = value => number(value) || undefined

/** Default: false. Some links use "1" and "0". */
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

/** Converts the parameters of a link or a navigation. */
export const readParams = <Of extends Kinds>(kinds: Of, params: PageParams) =>
  Object.fromEntries(Object.entries(kinds).map(([name, kind]) => [name, kind(params[name])])) as ParamsOf<Of>

/**
 * The converted parameters of the page: `const { id } = useParams({ id: number })`. Tab pages should keep the
 * reactive object whole, since they can be opened again with other parameters.
 */
export function useParams<Of extends Kinds>(kinds: Of) {
  const page = usePage()
  const values = Object.entries(kinds).map(([name, kind]) => [name, computed(() => kind(page.params[name]))])
  return reactive(Object.fromEntries(values)) as ParamsOf<Of>
}
