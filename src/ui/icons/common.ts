// Frequent icons are part of HIcon. All others are loaded together when the first of them is needed.
import Check from '~icons/lucide/check'
import ChevronDown from '~icons/lucide/chevron-down'
import ChevronLeft from '~icons/lucide/chevron-left'
import ChevronRight from '~icons/lucide/chevron-right'
import CircleX from '~icons/lucide/circle-x'
import Headphones from '~icons/lucide/headphones'
import MapPin from '~icons/lucide/map-pin'
import Minus from '~icons/lucide/minus'
import Plus from '~icons/lucide/plus'
import Search from '~icons/lucide/search'
import ShoppingCart from '~icons/lucide/shopping-cart'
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
  jiahao: Plus,
  jianhao: Minus,
  kefu: Headphones,
  shopcart: ShoppingCart,
}
