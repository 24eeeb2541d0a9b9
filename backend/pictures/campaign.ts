import { escape } from 'es-toolkit'
import { drawAvatar, drawScene } from './scene'
import { fontFamily } from './title'

/** Marketing pictures with a transparent background: a card, a badge or a button with its text. */
export function drawCampaign(kind: string, subject: string) {
  const [first, second, title] = subject.split('/')
  if (kind === 'poster') return drawPoster({ backdrop: first, people: second.split('+'), title })
  if (kind === 'badge') return drawBadge(first, second)
  if (kind === 'ribbon') return drawRibbon(first)
  if (kind === 'answer') return drawAnswer(first)
  // the page lays the answers over the lower half of a question
  return drawStrip(first, kind === 'question' ? 64 : 110)
}

const write = (text: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" text-anchor="middle" font-family="${fontFamily}" font-size="${size}" font-weight="600" ${more}>${escape(text)}</text>`

const round = (x: number, y: number, width: number, height: number, radius: number, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" ${more}/>`

function drawPoster(scene: { backdrop: string; people: string[]; title: string }) {
  const { width, height, content } = drawScene({ ...scene, shape: 'portrait' })
  return {
    width: 750,
    height: 940,
    content:
      `<clipPath id="card">${round(75, 0, 600, 940, 32)}</clipPath><g clip-path="url(#card)">` +
      round(75, 0, 600, 940, 0, 'fill="#fff"') +
      `<svg x="75" width="600" height="800" viewBox="0 0 ${width} ${height}">${content}</svg></g>` +
      round(215, 830, 320, 80, 40) +
      write('去看看', 375, 881, 32, 'fill="#fff"'),
  }
}

function drawBadge(seed: string, text: string) {
  const { width, height, content } = drawAvatar(seed)
  return {
    width: 224,
    height: 224,
    content:
      '<clipPath id="disc"><circle cx="112" cy="100" r="92"/></clipPath><circle cx="112" cy="100" r="100" fill="#fff"/>' +
      `<g clip-path="url(#disc)"><svg x="12" width="200" height="200" viewBox="0 0 ${width} ${height}">${content}</svg></g>` +
      round(32, 168, 160, 52, 26) +
      write(text, 112, 205, 30, 'fill="#fff"'),
  }
}

function drawAnswer(text: string) {
  const width = text.length * 28 + 72
  return {
    width,
    height: 64,
    content:
      round(1, 1, width - 2, 62, 31, 'fill="#f0fff0" stroke="#48ce55"') + write(text, width / 2, 42, 28),
  }
}

function drawStrip(text: string, baseline: number) {
  const card = round(1, 1, 724, 194, 24, 'fill="#f2f7f3" stroke="#dfe9e2"')
  return { width: 726, height: 196, content: card + write(text, 363, baseline, 32) }
}

function drawRibbon(text: string) {
  const ribbon = round(0, 0, 702, 80, 12, 'fill="#fdeee6"')
  return { width: 702, height: 80, content: ribbon + write(text, 351, 50, 26, 'fill="#8a4526"') }
}
