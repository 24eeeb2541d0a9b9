const photo =
  '<path fill="#fff" d="M73 26c31-3 62-3 93-1 2 40 2 80 0 119-31 2-62 2-92 0-2-39-2-79-1-118z"/>' +
  '<path d="M84 38c24-2 48-2 71-1 1 24 1 47 0 71-24 1-47 1-71 0-1-23-1-47 0-70z"/><path fill="#000" d="M104 20l31-3 1 10-31 3z"/>' +
  '<path stroke-dasharray="5 7" d="M97 107c1-12 9-17 15-19-13-9-9-34 8-34s21 25 8 34c7 2 14 8 15 19"/>'
const receipt =
  '<path fill="#fff" d="M82 27c26-3 52-4 78-3 1 38 1 77-1 116l-13-9-13 10-13-10-13 10-13-10-11 9c-2-38-2-76-1-113z"/>' +
  '<path fill="#000" d="M108 18l26-1 1 15-26 1z"/><path d="M97 55h28M97 73c16-1 31-1 47-1M97 91c16-1 31-1 47-1M97 109h17"/>'
const magnifier =
  '<path fill="#000" d="M148 121l9-8 32 30c6 6-3 16-10 10z"/><circle cx="115" cy="80" r="46" fill="#fff"/>' +
  '<path d="M97 72c3-4 9-4 12 0M126 72c3-4 9-4 12 0M117 76c4 7 5 12-2 13M103 99c9 7 20 6 28-2"/>'
const plug =
  '<path d="M14 118c20 14 40 8 46-8 4-13 8-20 22-20M226 60c-20-12-38-6-44 8-4 12-12 18-24 19M108 83h11M108 97h11"/>' +
  '<path fill="#000" d="M82 72c18-2 26 6 26 18s-10 20-26 18z"/><path fill="#fff" d="M158 69c-18-2-27 6-27 18s10 20 27 18z"/>' +
  '<path d="M120 60l-5-12M131 58l3-13M112 118l-4 11M125 119l2 12"/>'
const stool =
  '<path fill="#000" d="M80 74c0-14 80-14 80 0s-80 14-80 0z"/>' +
  '<path d="M92 84c-3 20-8 40-14 61M148 84c3 20 8 40 14 61M112 87c-1 14-3 28-5 42M128 87c1 14 3 28 5 42M85 119c23 4 47 4 70 0"/>'
const shop =
  '<path fill="#fff" d="M75 72c30-1 60-1 90 0 1 24 1 48 0 71-30 1-60 1-90 0-1-23-1-47 0-71z"/>' +
  '<path fill="#000" d="M78 34c28-2 56-2 84 0l14 32c-2 15-23 15-25 1-2 13-20 13-21 0-2 13-20 13-21 0-2 13-20 13-21 0-2 14-23 14-25-1z"/>' +
  '<path d="M88 143c-1-14-1-29 0-43 8-1 17-1 25 0 1 14 1 29 0 43M126 99c9-1 18-1 27 0 1 8 1 16 0 24-9 1-18 1-27 0-1-8-1-16 0-24zM107 121v3"/>'
const gift =
  '<path fill="#fff" d="M75 82c30-1 60-1 90 0 1 20 1 40-1 60-29 2-58 2-88 0-2-20-2-40-1-60z"/>' +
  '<path fill="#000" d="M66 62c36-2 72-2 108 0 1 7 1 13 0 20-36 1-72 1-108 0-1-7-1-13 0-20z"/>' +
  '<path d="M120 83v60M119 60c-6-28-42-30-38-8 2 7 18 8 38 8 21 0 38-1 40-8 4-22-33-20-40 8z"/>'
const ticket =
  '<path fill="#fff" d="M56 48c43-3 86-3 129 0 1 7 1 14 0 21-13 1-14 24 0 25 1 8 1 16 0 24-43 2-86 2-129 0-1-8-1-16 0-24 14-1 13-24 0-25-1-7-1-14 0-21z"/>' +
  '<path fill="#000" d="M78 69c13-1 25-1 38 0v9c-13 1-25 1-38 0z"/><path stroke-dasharray="5 7" d="M150 52v62"/><path d="M78 94h50"/>'
const shirt =
  '<path d="M120 44c-1-10 12-9 12-17 0-9-15-10-16 0"/><path fill="#fff" d="M104 50c10 9 22 9 32 0 14 5 27 12 40 20l-14 27-16-8c1 18 1 36 0 54-17 1-35 1-52 0-1-18-1-36 0-54l-16 8-14-27c13-8 26-15 40-20z"/>' +
  '<path fill="#000" d="M126 92c5-1 9-1 14 0v12l-7 5-7-5z"/>'
const speech =
  '<path fill="#fff" d="M62 32c38-3 77-3 116 0 4 24 4 49 0 73-17 2-34 2-51 2l-27 25 1-25c-13 0-26-1-39-2-4-24-4-49 0-73z"/>' +
  '<path d="M105 60c1-18 31-16 29 1-1 10-14 9-14 21"/><circle cx="120" cy="93" r="2" fill="#000"/>'
const tick =
  '<path fill="#000" d="M119 26c33-2 57 21 57 53 0 33-24 55-57 55-32 0-56-22-56-54 0-31 24-53 56-54z"/><path stroke="#fff" stroke-width="7" d="M95 82c6 6 12 11 17 17 10-14 21-26 33-37"/>' +
  '<path d="M49 44l-11-8M190 42l12-9M194 112l13 5M46 116l-13 6"/>'
const exclamation =
  '<path fill="#fff" d="M119 26c33-2 57 21 57 53 0 33-24 55-57 55-32 0-56-22-56-54 0-31 24-53 56-54z"/><path stroke-width="7" d="M120 54c1 11 1 22 0 34M120 106v1"/>'

const drawings: [RegExp, string][] = [
  [/search/i, magnifier],
  [/internet|network/i, plug],
  [/success/i, tick],
  [/fail/i, exclamation],
  [/order|invoice/i, receipt],
  [/photo|pose/i, photo],
  [/clothes/i, shirt],
  [/store|city/i, shop],
  [/gift/i, gift],
  [/coupon/i, ticket],
  [/question|circle/i, speech],
]

/** The drawing for an empty page. Default: an empty studio stool. */
export function drawEmptyState(name: string) {
  const lines = drawings.find(([subject]) => subject.test(name))?.[1] ?? stool
  const content =
    '<g transform="scale(2)"><ellipse cx="120" cy="146" rx="84" ry="9" fill="#f1f1f1"/>' +
    `<g fill="none" stroke="#000" stroke-width="3" stroke-linecap="round" stroke-linejoin="round">${lines}</g></g>`
  return { width: 480, height: 360, content }
}
