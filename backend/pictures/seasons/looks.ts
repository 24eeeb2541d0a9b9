/*
 * Holds the colours, texts, motifs and people that set one campaign apart from another. The
 * drawing functions receive one Look and read everything seasonal from it, so a new campaign is
 * mostly a new entry here. Patterns are functions of the height because sections share a width of
 * 750 but differ in height.
 */
import { range } from 'es-toolkit'
import { dot, line } from '../ink'
import * as motif from './motifs'

/** The shared style of a campaign's pictures. */
export interface Look {
  name: string
  /**
   * Drawn in one line on the poster, shrinking once it has more than five characters; the scroll
   * poster stacks the characters instead.
   */
  title: string
  ground: string
  accent: string
  /** Text on the background, and on the accent colour. */
  ink: string
  onAccent: string
  /** Cards, and text on them. */
  paper: string
  onPaper: string
  /**
   * Keep three: the poster and the community dialog read them by index, and the flourish spaces
   * them to be centred as a trio. The first also stands alone on tabs, notices and buttons.
   */
  motifs: string[]
  /** A faint pattern on the background. */
  pattern: (height: number) => string
  /** The poster's people and backdrop, and the outline of their window. */
  people: string[]
  /**
   * Also selects the clothes when there is no wardrobe.
   */
  backdrop: string
  /**
   * SVG path data within 670 × 760, used as shadow, clip and outline. The stamp edge fits exactly:
   * 26 + 14 × 46 = 670 across and 8 + 16 × 47 = 760 down.
   */
  window: string
  /** The clothes of the season. */
  wardrobe?: string
  /**
   * A motif, drawn on every person in the photo.
   */
  hat?: string
}

/**
 * Spreads one dot per `every` units of height, without randomness, so the same height gives the
 * same picture. With 70 and 4 at a height of 860 there are 11 dots: the first at 110, 40 with
 * radius 4, the next at 393, 110 with radius 6. The modulo keeps the centres within the width.
 */
const specks = (colour: string, every: number, radius: number) => (height: number) =>
  range(Math.floor((height - 80) / every))
    .map(index =>
      dot((index * 283 + height) % 750, 40 + index * every, radius * (1 + (index % 3) / 2), colour),
    )
    .join('')

/** The edge of a stamp, 670 × 760. */
const perforated = ['13 0 0 0 26 0h20', '13 0 0 0 0 26v21', '13 0 0 0-26 0h-20', '13 0 0 0 0-26v-21']
  .map((bite, side) => ['h26', 'v8', 'h-26', 'v-8'][side] + `a13 ${bite}`.repeat(side % 2 ? 16 : 14))
  .join('')

/**
 * The keys double as the season part of a card's path, so renaming one changes the paths that
 * work.
 */
export const LOOKS = {
  school: {
    name: '青禾映开学季',
    title: '开学第一张',
    ground: '#fcefc0',
    accent: '#2c6049',
    ink: '#2c6049',
    onAccent: '#fff',
    paper: '#fffdf4',
    onPaper: '#2c6049',
    motifs: [motif.paperPlane, motif.pencil, motif.book],
    // Ruled lines every 60 from 30 on, stopping short of the last 10; a height of 840 gets 14, the
    // last at 810.
    pattern: height =>
      line(
        range(30, height - 10, 60)
          .map(y => `M0 ${y}h750`)
          .join(''),
        'stroke="#efdc9c" stroke-width="2"',
      ),
    people: ['le', 'qing'],
    backdrop: 'cool',
    window: 'M24 0h622q24 0 24 24v712q0 24-24 24H24q-24 0-24-24V24Q0 0 24 0Z',
  },
  graduation: {
    name: '青禾映毕业季',
    title: '寄给未来的照片',
    ground: '#dcedfa',
    accent: motif.NAVY,
    ink: motif.NAVY,
    onAccent: '#fff',
    paper: '#fff',
    onPaper: motif.NAVY,
    motifs: [motif.cap, motif.diploma, motif.postmark],
    pattern: specks('#fff', 70, 4),
    people: ['fei', 'qing', 'hua'],
    backdrop: 'blue',
    window: 'M0 20 656 0l14 740-656 20Z',
    wardrobe: 'gowns',
    hat: motif.cap,
  },
  guofeng: {
    name: '青禾映国风季',
    title: '走进画里',
    ground: '#f4eddd',
    accent: motif.SEAL_RED,
    ink: '#2a2420',
    onAccent: '#fff',
    paper: '#fffaf0',
    onPaper: '#2a2420',
    motifs: [motif.plumBranch, motif.mountains, motif.seal],
    pattern: specks('#e4d8bc', 24, 1.2),
    people: ['yi'],
    backdrop: 'cool',
    window: 'M0 425a335 335 0 0 1 670 0A335 335 0 0 1 0 425Z',
    wardrobe: 'robes',
  },
  confession: {
    name: '青禾映告白季',
    title: '写给你的情书',
    ground: '#fce2e2',
    accent: '#a3254b',
    ink: '#a3254b',
    onAccent: '#fff',
    paper: '#fffafa',
    onPaper: '#a3254b',
    motifs: [motif.envelope, motif.magpies, motif.stamp],
    pattern: specks('#f6c8ce', 60, 3),
    people: ['wan', 'hao'],
    backdrop: 'blush',
    window: `M0 0${perforated}Z`,
  },
  princess: {
    name: '青禾映公主派对',
    title: '今晚，你是主角',
    ground: '#2b2155',
    accent: motif.GOLD,
    ink: motif.GOLD,
    onAccent: '#2b2155',
    paper: '#fdf6e3',
    onPaper: '#45357f',
    motifs: [motif.crown, motif.castle, motif.star],
    pattern: specks('#b9a9e0', 22, 1.3),
    people: ['hua', 'xiaotang', 'fei'],
    backdrop: 'lilac',
    window: 'M0 760V335a335 335 0 0 1 670 0v425Z',
    wardrobe: 'ball',
    hat: motif.crown,
  },
} satisfies Record<string, Look>

export type SeasonKey = keyof typeof LOOKS
