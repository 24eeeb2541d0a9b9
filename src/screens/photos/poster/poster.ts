import { groupBy, range } from 'es-toolkit'
import type { PosterTemplate } from '@/studio/photo/templates'

export interface PosterGroup {
  key: number
  name: string
  templates: PosterTemplate[]
}

/** Templates for a photo of this size, by group, highest id first. */
export function postersFor(templates: PosterTemplate[], width: number, height: number): PosterGroup[] {
  const shape = width === height ? 'onlySquare' : width > height ? 'onlyHorizontal' : 'onlyVertical'
  const ofShape = templates.filter(template => template[shape])
  const ratio = width / height
  const suited = ofShape.every(({ sizeData }) => sizeData)
    ? ofShape.filter(({ sizeData }) => sizeData!.min <= ratio && ratio <= sizeData!.max)
    : ofShape
  return Object.values(groupBy(suited, template => template.tempGroupId))
    .map(group => ({ key: group[0].tempGroupId, name: group[0].tempGroupName, templates: group }))
    .sort((one, other) => other.key - one.key)
    .map((group, at) => ({ ...group, name: group.name || `第${at + 1}组` }))
}

/** Breaks a slogan into rows, and cuts what does not fit. */
export function sloganRows(text: string, maxWord: number, rows: number): string[] {
  if (!text) return []
  if (rows === 1) return [text]
  if (text.includes('\n')) return text.split(/\r?\n/)
  if (!maxWord) return []
  const characters = Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment)
  // avoid a row with a single character
  if (characters.length === maxWord / rows + 1) return [text]
  const perRow = Math.floor(maxWord / rows)
  return range(rows)
    .map(row => characters.slice(row * perRow, (row + 1) * perRow).join(''))
    .filter(Boolean)
}

export interface PosterTexts {
  slogan: string
  date: string
}

/** A text on the poster, in the template's units. It is rotated around the top of its first row. */
export interface TextLayout {
  rows: string[]
  x: number
  y: number
  align: 'left' | 'center'
  size: number
  lineHeight: number
  weight: string | number
  color: string
  degrees: number
}

export function sloganOn(template: PosterTemplate, slogan: string): TextLayout {
  const isCentred = template.editAlign === 'center'
  const size = template.editFontSize || 12
  return {
    rows: sloganRows(slogan, template.maxWord, template.editRow),
    x: isCentred ? template.width / 2 : template.editToLeft,
    y: template.editToTop,
    align: isCentred ? 'center' : 'left',
    size,
    lineHeight: template.editLineHeight || size,
    weight: template.editFontWeight ?? 'normal',
    color: template.editColor ?? '#000',
    // the templates expect twice the angle that they specify
    degrees: 2 * template.editRotate,
  }
}

export function dateOn({ editTimeOptions }: PosterTemplate, date: string): TextLayout {
  const { toLeft = 0, toTop = 0, fontSize: size = 12, color = '#000', rotate: degrees = 0 } = editTimeOptions
  return {
    rows: [date],
    x: toLeft,
    y: toTop,
    align: 'left',
    size,
    lineHeight: size,
    weight: 'normal',
    color,
    degrees,
  }
}
