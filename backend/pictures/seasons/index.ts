/*
 * Maps a requested path to a finished picture. A path under /app names a file in one of the
 * campaign folders; a path under /season spells out a card's look, kind, size, sitters and words.
 * The folder tables hold functions instead of pictures, so loading the module only prepares them,
 * and drawing happens once drawSeasonPicture passes in the look. Anything that matches neither
 * form, or names an unknown entry, gives undefined.
 */
import { box } from '../ink'
import type { Picture } from '../steps'
import { type CardKind, CARDS } from './cards'
import * as control from './controls'
import { type Look, LOOKS, type SeasonKey } from './looks'
import { mountains } from './motifs'
import { place, sheet, write } from './parts'
import * as sheets from './sheets'
import { backdrop, calm, flourish, prints } from './sheets'

/**
 * File names without extension. Each function gets the look of the folder's season when its file
 * is requested.
 */
type Files = Record<string, (look: Look) => Picture>

/**
 * The suffix _u marks the unselected version. The file names are parameters because the folders
 * number them differently: guofeng uses tag-2 for the first tab and tag-1 for the second.
 */
const sortTabs = (hot: string, latest: string): Files => ({
  [hot]: control.tab('热门', true),
  [`${hot}_u`]: control.tab('热门', false),
  [latest]: control.tab('最新', true),
  [`${latest}_u`]: control.tab('最新', false),
})

/** Backdrops of equal height with alternating motifs. */
const series = (height: number, files: Record<string, string>): Files =>
  Object.fromEntries(
    Object.entries(files).map(([file, words], turn) => [file, backdrop(words, height, { turn })]),
  )

/**
 * Fallback for every campaign folder. A folder's own entry wins, as with `more` in
 * confessionSeason, which replaces the long link with the short one.
 */
const SHARED: Files = {
  poster: sheets.poster,
  btn: control.boardButton,
  publish: control.publishButton,
  more: control.longMore,
  question: control.question,
  'quanquan-dialog': sheets.communityDialog,
}

/**
 * Used both for the track and for the word pictures laid over it, so a change of `y` or `middles`
 * moves both. The height is repeated as 280 in the main-tab_fixed sheet and has to be changed
 * there too. The track runs from 140 - 100 = 40 to 600 + 100 = 700.
 */
const GUOFENG_BAR = {
  words: ['拍摄攻略', '国风活动', '国风画卷'],
  middles: [140, 354, 600],
  y: 185,
  height: 280,
}
/**
 * The tab-bg sheet repeats the height of 224, so the two must change together.
 */
const LETTER_BAR = {
  words: ['拍摄攻略', '活动手册', '情书展厅'],
  middles: [161, 375, 589],
  y: 96,
  height: 224,
}
/**
 * The fixed-bac-2 sheet repeats the height of 196. The strip in fixed-bac holds this bar three
 * times, once per marked word.
 */
const PARTY_BAR = {
  words: ['拍摄攻略', '拍摄活动', '派对现场'],
  middles: [175, 375, 575],
  y: 98,
  height: 196,
}

/**
 * Keys are the part of the path between /app/ and the file name, so they may contain slashes. In a
 * file's backdrop, `room` moves the heading down and `turn` picks its two motifs; neighbouring
 * sections use different turns so that the same pair does not repeat at once.
 */
const FOLDERS: Record<string, [SeasonKey, Files]> = {
  'activity/begin': [
    'school',
    {
      ...sortTabs('tag-1', 'tag-2'),
      ...series(840, {
        'bg-1': '幼儿园~第一次，自己背书包',
        'bg-2': '小学~红领巾和缺了的门牙',
        'bg-3': '初中~个子蹿得比照片快',
        'bg-4': '高中~准考证上，也要好看',
        'bg-5': '大学~新的城市，新的学生证',
      }),
      'bg-9': backdrop('活动中心~开学的礼物，都在这里', 1100, { turn: 2 }),
      'bg-10': backdrop('见证档案~每一年，都留一张', 1000),
      'bg-8': backdrop(
        '同学录~看看大家的开学第一张',
        718,
        { turn: 1 },
        look =>
          prints(220)(look) +
          control.communityLink(look, 460, 534) +
          control.questionMark(look, 481, 534, 14) +
          flourish(640)(look),
      ),
      'publish-btn': control.publishButton,
      right: sheets.closing,
    },
  ],

  'activity/graduationActivity/2023': [
    'graduation',
    {
      ...sortTabs('tag-1', 'tag-2'),
      ...series(860, {
        bg_0: '毕业纪念~把帽子扔到最高',
        bg_1: '探索自我~还没想好，也没关系',
        bg_2: '求职助力~简历上的第一印象',
      }),
      bg_5: backdrop('活动中心~离校之前，别忘了领', 1060),
      bg_6: backdrop('宣传栏~这个夏天的新消息', 1020, { turn: 1 }),
      bg_7: backdrop('未来邮局~大家寄出的照片，都在这里', 428, { room: 270, turn: 2 }),
    },
  ],

  'activity/guofeng': [
    'guofeng',
    {
      ...sortTabs('tag-2', 'tag-1'),
      'bg-1': sheets.scrollPoster,
      'bg-2': calm(475, look =>
        write('一盏茶的工夫，做一回画中人', [375, 90], 32, look.ink, { weight: 400, spacing: 8 }),
      ),
      'main-tab_fixed': look =>
        sheet(
          look,
          280,
          place(mountains, 170, 82, 1.1),
          place(mountains, 580, 88, 0.9),
          write(look.title, [375, 80], 36, look.ink, { spacing: 14 }),
          control.barTrack(GUOFENG_BAR)(look),
        ),
      'main-tab1': control.barState(GUOFENG_BAR, 0),
      'main-tab2': control.barState(GUOFENG_BAR, 1),
      'main-tab3': control.barState(GUOFENG_BAR, 2),
      'main-tab4': control.barState(GUOFENG_BAR),
      'bg-3': backdrop('拍摄攻略~先挑一个朝代', 220),
      'bg-4': calm(700),
      'bg-5': backdrop('国风活动~雅集三则', 1020, { turn: 1 }),
      'bg-6': backdrop('国风画卷~徐徐展开，幅幅是你', 220, { turn: 2 }),
      'bg-7': calm(800),
      'bg-8': sheets.closing,
    },
  ],

  'activity/confessionSeason': [
    'confession',
    {
      'video-bg': backdrop('一封短片~有些话，想当面说', 1000, { room: 270 }, flourish(900)),
      'video-background': calm(500, sheets.videoFrame),
      'video-cover': sheets.videoStill,
      'tab-bg': calm(224, control.barTrack(LETTER_BAR)),
      'main-tab_1': control.barState(LETTER_BAR, 0),
      'main-tab_2': control.barState(LETTER_BAR, 1),
      'main-tab_3': control.barState(LETTER_BAR, 2),
      'bg-1': backdrop('拍摄攻略~从心动，拍到白头', 1182, { room: 300, turn: 1 }),
      'bg-3': backdrop('活动手册~两个人的好事，成双来', 1230, { room: 290, turn: 2 }),
      'loverLetter-bg_1': backdrop('情书展厅~他们把情书，写成了照片', 300, { room: 270 }),
      'loverLetter-bg_2': calm(306),
      'loverLetter-bg_3': calm(887, look => write('告白空间', [58, 836], 48, look.ink, { anchor: 'start' })),
      more: control.more,
      hot: control.word('热门', false),
      'hot-selected': control.word('热门', true),
      new: control.word('最新', false),
      'new-selected': control.word('最新', true),
      bottom: sheets.signature,
    },
  ],

  princessParty: [
    'princess',
    {
      'bac-1': sheets.partyTitle,
      'bac-6': sheets.partyPeople,
      'fixed-bac': control.barStates(PARTY_BAR),
      'fixed-bac-2': calm(196, control.barTrack(PARTY_BAR)),
      'bac-2': backdrop('拍摄攻略~今晚，做哪一位公主', 1333, { room: 280 }, flourish(1240)),
      'bac-3': backdrop('拍摄活动~派对的请柬，请收好', 1267, { room: 320, turn: 1 }, sheets.partyOffers),
      'bac-4': backdrop('派对现场~她们已经到了', 756, { room: 280, turn: 2 }, prints(360, true)),
      // without stars, which would look like a full stop behind a name
      'bac-5': calm(1250, look => box(40, 0, 670, 1250, look.ground)),
      'screen-view': control.pinnedRow,
      'screen-button-1': control.tab('最热', true),
      'screen-button-2': control.tab('最新', true),
      'screen-button-4': control.tab('最热', true),
      'screen-button-5': control.tab('最新', true),
      pathHome: control.homeButton,
    },
  ],
}

/**
 * Looks at own keys only, since the key comes from the path: a plain index with "constructor"
 * would find an inherited member. A key left undefined by a failed match becomes an empty string
 * and finds nothing.
 */
const own = <T>(table: Record<string, T>, key = '') => (Object.hasOwn(table, key) ? table[key] : undefined)

/** A file of a campaign's folder, or a configured picture (see `seasonCard` for the path). */
export function drawSeasonPicture(path: string): Picture | undefined {
  // The greedy first group runs to the last slash, so
  // /app/activity/graduationActivity/2023/bg_0.png gives the folder
  // activity/graduationActivity/2023 and the file bg_0. The extension is dropped, so any extension
  // leads to the same picture.
  const [, folder, file] = path.match(/^\/app\/(.+)\/([\w-]+)\.\w+$/) ?? []
  const [season, files] = own(FOLDERS, folder) ?? []
  // A known folder is settled here: if neither its table nor the shared one has the file, the
  // result is undefined.
  if (season && files) return (own(files, file) ?? own(SHARED, file))?.(LOOKS[season])

  // For example /season/school/entry/750x240/cool/le+qing/A~B~C.png draws an entry card of 750 ×
  // 240 with two people and three words. Adding ",dressed" after the people puts them in the
  // season's clothes. The words may be empty, but their slash is required.
  const [, key, kind, width, height, backdrop, people, dressed, words] =
    path.match(/^\/season\/(\w+)\/(\w+)\/(\d+)x(\d+)\/(\w+)\/([\w+]+)(,dressed)?\/(.*)\.png$/) ?? []
  const look = own<Look>(LOOKS, key)
  // Both names must be known before the cast below is valid.
  if (!look || !own(CARDS, kind)) return
  // Spreading the look brings in its wardrobe and hat; backdrop and people come after it so that
  // the path's values win. "A~B" becomes A, B and two empty strings, enough for the three words a
  // card reads at most.
  return CARDS[kind as CardKind]({
    look,
    sitters: { ...(dressed ? look : {}), backdrop, people: people.split('+') },
    words: [...words.split('~'), '', ''],
    width: Number(width),
    height: Number(height),
  })
}
