// Glyphs that nearly every page shows come with HIcon; the others in one piece when one of them is asked for.
import Check from '~icons/lucide/check'
import ChevronDown from '~icons/lucide/chevron-down'
import ChevronLeft from '~icons/lucide/chevron-left'
import ChevronRight from '~icons/lucide/chevron-right'
import Circle from '~icons/lucide/circle'
import CircleCheck from '~icons/lucide/circle-check'
import CircleX from '~icons/lucide/circle-x'
import MapPin from '~icons/lucide/map-pin'
import Minus from '~icons/lucide/minus'
import Plus from '~icons/lucide/plus'
import Search from '~icons/lucide/search'
import X from '~icons/lucide/x'

export default {
  'arrow-right': ChevronRight,
  'art-arrow-right': ChevronRight,
  arrow: ChevronDown,
  fanhui: ChevronLeft,
  close: X,
  guanbi: X,
  'close-pop': CircleX,
  'korvane-sousuo-01': Search,
  search: Search,
  'dingwei-01': MapPin,
  location: MapPin,
  gougou: Check,
  uncheck: Circle,
  xuanzhong2: CircleCheck,
  jiahao: Plus,
  jianhao: Minus,
}
