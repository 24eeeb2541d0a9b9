import { omit } from 'es-toolkit'

export interface FilterLabel {
  /** A switch, or a list of options. */
  type: 'single' | 'select'
  label: string
  labelName: string
}

export interface LabelsReply {
  reservation?: Record<string, FilterLabel>
}

export type OptionsReply = Record<
  string,
  Record<string, { labelAttribute: string | number; labelAttributeName: string }> | undefined
>

export interface FilterOption {
  text: string
  value: string
  disabled: boolean
}

/** Selected values by label. A switch has its label as its value. */
export type Filters = Record<string, string>

/** Only one of these can be active. */
const EXCLUSIVE = ['distance', 'historyOrder', 'timeSlot', 'appointmentActivity', 'sameStore']

export const toggle = (filters: Filters, label: string): Filters =>
  filters[label]
    ? omit(filters, [label])
    : { ...omit(filters, EXCLUSIVE.includes(label) ? EXCLUSIVE : []), [label]: label }

/** False for the options "whole city" and "whole day". */
export const narrows = (value?: string) => !!value && value !== '0' && value !== '0-24'

export const toFilterQuery = (filters: Filters) => ({
  cityArea: filters.allCityArea,
  timeScope: filters.timeScope,
  appointmentLabel: EXCLUSIVE.find(label => filters[label]),
})

/** Whether the hours of an option such as "10-12" have passed. `now` is "2026-12-28 12:00". */
export function isOver(value: string, date: string, now: string) {
  const [, end] = value.match(/^\d+-(\d+)$/) ?? []
  return !!end && `${date} ${end.padStart(2, '0')}:00` <= now
}

export const toOptions = (reply: OptionsReply, label: string, date: string, now: string): FilterOption[] =>
  Object.values(reply[label] ?? {}).map(({ labelAttribute, labelAttributeName }) => ({
    text: labelAttributeName,
    value: String(labelAttribute),
    disabled: isOver(String(labelAttribute), date, now),
  }))
