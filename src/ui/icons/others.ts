import ArrowDownRight from '~icons/lucide/arrow-down-right'
import BadgeCheck from '~icons/lucide/badge-check'
import BriefcaseBusiness from '~icons/lucide/briefcase-business'
import Brush from '~icons/lucide/brush'
import Cake from '~icons/lucide/cake'
import CalendarDays from '~icons/lucide/calendar-days'
import Camera from '~icons/lucide/camera'
import ChevronLeft from '~icons/lucide/chevron-left'
import ChevronRight from '~icons/lucide/chevron-right'
import Circle from '~icons/lucide/circle'
import CircleAlert from '~icons/lucide/circle-alert'
import CircleCheck from '~icons/lucide/circle-check'
import CircleQuestionMark from '~icons/lucide/circle-question-mark'
import CircleX from '~icons/lucide/circle-x'
import Clock from '~icons/lucide/clock'
import ClockAlert from '~icons/lucide/clock-alert'
import Coins from '~icons/lucide/coins'
import CornerUpLeft from '~icons/lucide/corner-up-left'
import Crop from '~icons/lucide/crop'
import Crown from '~icons/lucide/crown'
import Ellipsis from '~icons/lucide/ellipsis'
import Eye from '~icons/lucide/eye'
import EyeOff from '~icons/lucide/eye-off'
import FileText from '~icons/lucide/file-text'
import Flame from '~icons/lucide/flame'
import Frown from '~icons/lucide/frown'
import Gem from '~icons/lucide/gem'
import Gift from '~icons/lucide/gift'
import Heart from '~icons/lucide/heart'
import HeartHandshake from '~icons/lucide/heart-handshake'
import History from '~icons/lucide/history'
import IdCard from '~icons/lucide/id-card'
import Image from '~icons/lucide/image'
import ImagePlus from '~icons/lucide/image-plus'
import Info from '~icons/lucide/info'
import Laugh from '~icons/lucide/laugh'
import Link from '~icons/lucide/link'
import ListFilter from '~icons/lucide/list-filter'
import MapPin from '~icons/lucide/map-pin'
import MessageCircle from '~icons/lucide/message-circle'
import MessageCircleQuestionMark from '~icons/lucide/message-circle-question-mark'
import MessageSquareWarning from '~icons/lucide/message-square-warning'
import MonitorSmartphone from '~icons/lucide/monitor-smartphone'
import Navigation from '~icons/lucide/navigation'
import Music from '~icons/lucide/music'
import Phone from '~icons/lucide/phone'
import Plane from '~icons/lucide/plane'
import Plus from '~icons/lucide/plus'
import Printer from '~icons/lucide/printer'
import Quote from '~icons/lucide/quote'
import ReceiptText from '~icons/lucide/receipt-text'
import RefreshCw from '~icons/lucide/refresh-cw'
import ScanLine from '~icons/lucide/scan-line'
import Share2 from '~icons/lucide/share-2'
import Shirt from '~icons/lucide/shirt'
import ShoppingBag from '~icons/lucide/shopping-bag'
import Sparkle from '~icons/lucide/sparkle'
import Sparkles from '~icons/lucide/sparkles'
import Sprout from '~icons/lucide/sprout'
import SquarePen from '~icons/lucide/square-pen'
import Star from '~icons/lucide/star'
import Store from '~icons/lucide/store'
import Tag from '~icons/lucide/tag'
import ThumbsUp from '~icons/lucide/thumbs-up'
import Trash2 from '~icons/lucide/trash-2'
import Triangle from '~icons/lucide/triangle'
import Undo2 from '~icons/lucide/undo-2'
import UserRound from '~icons/lucide/user-round'
import UsersRound from '~icons/lucide/users-round'
import Wallet from '~icons/lucide/wallet'
import WandSparkles from '~icons/lucide/wand-sparkles'
import X from '~icons/lucide/x'
import Zap from '~icons/lucide/zap'

export default {
  'a-22': Sparkles,
  'a-rongqi437': ChevronRight,
  add: Plus,
  alipay: Wallet,
  'arrow-bottom-right': ArrowDownRight,
  'arrow-da': ChevronRight,
  'arrow-fill': Triangle,
  caininxiangwen: MessageCircleQuestionMark,
  chacha: X,
  'checked-da': CircleCheck,
  clock: Clock,
  'close-circle': CircleX,
  coin: Coins,
  colon: Quote,
  'dashi-dayin': Printer,
  'dashi-fuzhuang': Shirt,
  'dashi-jingxiudipian': Image,
  'dashi-paishe': Camera,
  'dashi-zaoxing': Brush,
  dashijiantouzuo: ChevronLeft,
  'dianhua-01': Phone,
  dianzan: ThumbsUp,
  dingdan_tip: ReceiptText,
  dissatisfied: Frown,
  eidtSQ: SquarePen,
  expired: ClockAlert,
  'eye-close': EyeOff,
  'eye-open': Eye,
  fapiaozhongxin: FileText,
  fenxiang: Share2,
  fire: Flame,
  gerendengji: IdCard,
  gerenjinian: UserRound,
  'gift-card': Gift,
  gongzuoxingxiang: BriefcaseBusiness,
  gouwudai: ShoppingBag,
  heart: Heart,
  huiyuanquanyi: Crown,
  huizhuanjiantou: Undo2,
  'invoice-historay': History,
  jiatingjinian: UsersRound,
  jiaxiujiayin: ImagePlus,
  jiehundengji: HeartHandshake,
  jingxiudipian1: Image,
  lianghao: Frown,
  link: Link,
  liulan1: Eye,
  'location-fill': Navigation,
  'member-rights': Crown,
  mendianxinxi: Store,
  music: Music,
  phone: Phone,
  position: MapPin,
  qianzheng: Plane,
  qita: Ellipsis,
  refresh: RefreshCw,
  'reserve-filter-label': ListFilter,
  'reserve-prod-enable': CircleCheck,
  'reserve-prod-label': Tag,
  'reserve-step-back': Undo2,
  'reserve-step-selected': BadgeCheck,
  'rights-birthday': Cake,
  'rights-crop': Crop,
  'rights-gift': Gift,
  'rights-more': Ellipsis,
  'rights-phone': Phone,
  'rights-point': Coins,
  'rights-upgrade': Gem,
  'rights-urgency': Zap,
  'rili-01': CalendarDays,
  scan: ScanLine,
  'service-cy': Printer,
  'service-fz': Shirt,
  'service-hz': Brush,
  'service-ps': Camera,
  'service-xt': WandSparkles,
  star: Star,
  'star-fine': Sparkle,
  'star-sn': Sparkles,
  store: Store,
  tanhao: CircleAlert,
  tip: Info,
  'title-dec': Sparkle,
  tousujianyi: MessageSquareWarning,
  trash: Trash2,
  uncheck: Circle,
  weixin: MessageCircle,
  wenhao: CircleQuestionMark,
  xiaoqinghe: Sprout,
  xuanzhong2: CircleCheck,
  youxiu: Laugh,
  zizhubanli: MonitorSmartphone,
  zuojiantouwanqu: CornerUpLeft,
}
