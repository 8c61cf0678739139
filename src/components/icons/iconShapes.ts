/*
 * Maps icon names to their drawings. A drawing is a list of pairs, each an SVG tag with its
 * attributes, which the `Icon` components turn into elements inside the 24 by 24 view box from
 * `getSvgProps`. Most drawings come from lucide, imported icon by icon; those made here are typed
 * as `typeof MessageCircle`, so that they have the same structure and need no special treatment.
 * One drawing can serve several names, as `User` does for `xwode` and `xwo`. The names also form
 * the type `IconName`, and `isIconName` checks against them at run time.
 */
import Aperture from 'lucide/dist/esm/icons/aperture';
import Apple from 'lucide/dist/esm/icons/apple';
import ArrowDown from 'lucide/dist/esm/icons/arrow-down';
import ArrowRight from 'lucide/dist/esm/icons/arrow-right';
import ArrowUp from 'lucide/dist/esm/icons/arrow-up';
import Award from 'lucide/dist/esm/icons/award';
import Baby from 'lucide/dist/esm/icons/baby';
import Bath from 'lucide/dist/esm/icons/bath';
import BedDouble from 'lucide/dist/esm/icons/bed-double';
import Bell from 'lucide/dist/esm/icons/bell';
import BellOff from 'lucide/dist/esm/icons/bell-off';
import BookOpen from 'lucide/dist/esm/icons/book-open';
import Boxes from 'lucide/dist/esm/icons/boxes';
import MedicalKit from 'lucide/dist/esm/icons/briefcase-medical';
import Building from 'lucide/dist/esm/icons/building-complex';
import Calendar from 'lucide/dist/esm/icons/calendar-days';
import Camera from 'lucide/dist/esm/icons/camera';
import Car from 'lucide/dist/esm/icons/car';
import Carrot from 'lucide/dist/esm/icons/carrot';
import ChartColumn from 'lucide/dist/esm/icons/chart-column';
import ChartPie from 'lucide/dist/esm/icons/chart-pie';
import Check from 'lucide/dist/esm/icons/check';
import Cherry from 'lucide/dist/esm/icons/cherry';
import ChevronDown from 'lucide/dist/esm/icons/chevron-down';
import ChevronLeft from 'lucide/dist/esm/icons/chevron-left';
import ChevronRight from 'lucide/dist/esm/icons/chevron-right';
import ChevronUp from 'lucide/dist/esm/icons/chevron-up';
import ChevronsRight from 'lucide/dist/esm/icons/chevrons-right';
import CircleCheck from 'lucide/dist/esm/icons/circle-check';
import CircleAlert from 'lucide/dist/esm/icons/circle-exclamation-point';
import CirclePlay from 'lucide/dist/esm/icons/circle-play';
import CirclePlus from 'lucide/dist/esm/icons/circle-plus';
import CircleHelp from 'lucide/dist/esm/icons/circle-question-mark';
import CircleX from 'lucide/dist/esm/icons/circle-x';
import Clapperboard from 'lucide/dist/esm/icons/clapperboard';
import ClipboardList from 'lucide/dist/esm/icons/clipboard-list';
import ClipboardPaste from 'lucide/dist/esm/icons/clipboard-paste';
import Clock from 'lucide/dist/esm/icons/clock';
import CloudOff from 'lucide/dist/esm/icons/cloud-off';
import Coffee from 'lucide/dist/esm/icons/coffee';
import CookingPot from 'lucide/dist/esm/icons/cooking-pot';
import Copy from 'lucide/dist/esm/icons/copy';
import CreditCard from 'lucide/dist/esm/icons/credit-card';
import Crown from 'lucide/dist/esm/icons/crown';
import CupSoda from 'lucide/dist/esm/icons/cup-soda';
import Delete from 'lucide/dist/esm/icons/delete';
import Download from 'lucide/dist/esm/icons/download';
import Dumbbell from 'lucide/dist/esm/icons/dumbbell';
import Ellipsis from 'lucide/dist/esm/icons/ellipsis';
import Eraser from 'lucide/dist/esm/icons/eraser';
import Eye from 'lucide/dist/esm/icons/eye';
import EyeOff from 'lucide/dist/esm/icons/eye-off';
import Smile from 'lucide/dist/esm/icons/face-slightly-smiling';
import Factory from 'lucide/dist/esm/icons/factory';
import FileText from 'lucide/dist/esm/icons/file-text';
import Flag from 'lucide/dist/esm/icons/flag';
import Flame from 'lucide/dist/esm/icons/flame';
import Flashlight from 'lucide/dist/esm/icons/flashlight';
import FlashlightOff from 'lucide/dist/esm/icons/flashlight-off';
import Flower from 'lucide/dist/esm/icons/flower-2';
import Footprints from 'lucide/dist/esm/icons/footprints';
import Funnel from 'lucide/dist/esm/icons/funnel';
import Gamepad from 'lucide/dist/esm/icons/gamepad-2';
import Gem from 'lucide/dist/esm/icons/gem';
import Gift from 'lucide/dist/esm/icons/gift';
import Globe from 'lucide/dist/esm/icons/globe';
import GraduationCap from 'lucide/dist/esm/icons/graduation-cap';
import HandCoins from 'lucide/dist/esm/icons/hand-coins';
import Handshake from 'lucide/dist/esm/icons/handshake';
import Headset from 'lucide/dist/esm/icons/headset';
import Heart from 'lucide/dist/esm/icons/heart';
import House from 'lucide/dist/esm/icons/house';
import IdCard from 'lucide/dist/esm/icons/id-card';
import Image from 'lucide/dist/esm/icons/image';
import ImagePlus from 'lucide/dist/esm/icons/image-plus';
import Info from 'lucide/dist/esm/icons/info';
import Keyboard from 'lucide/dist/esm/icons/keyboard';
import Lamp from 'lucide/dist/esm/icons/lamp';
import Landmark from 'lucide/dist/esm/icons/landmark';
import LayoutGrid from 'lucide/dist/esm/icons/layout-grid';
import Leaf from 'lucide/dist/esm/icons/leaf';
import Link from 'lucide/dist/esm/icons/link';
import LocateFixed from 'lucide/dist/esm/icons/locate-fixed';
import Lock from 'lucide/dist/esm/icons/lock';
import LockKeyhole from 'lucide/dist/esm/icons/lock-keyhole';
import Mail from 'lucide/dist/esm/icons/mail';
import MapPin from 'lucide/dist/esm/icons/map-pin';
import MapPinHouse from 'lucide/dist/esm/icons/map-pin-house';
import Megaphone from 'lucide/dist/esm/icons/megaphone';
import MessageCircle from 'lucide/dist/esm/icons/message-circle-more';
import MessageSquareText from 'lucide/dist/esm/icons/message-square-text';
import Mic from 'lucide/dist/esm/icons/mic';
import Minus from 'lucide/dist/esm/icons/minus';
import Monitor from 'lucide/dist/esm/icons/monitor';
import MonitorSmartphone from 'lucide/dist/esm/icons/monitor-smartphone';
import Motorbike from 'lucide/dist/esm/icons/motorbike';
import Navigation from 'lucide/dist/esm/icons/navigation';
import Package from 'lucide/dist/esm/icons/package';
import Boxed from 'lucide/dist/esm/icons/package-open';
import Pause from 'lucide/dist/esm/icons/pause';
import Paw from 'lucide/dist/esm/icons/paw-print';
import Pencil from 'lucide/dist/esm/icons/pencil';
import Phone from 'lucide/dist/esm/icons/phone';
import Pin from 'lucide/dist/esm/icons/pin';
import Play from 'lucide/dist/esm/icons/play';
import Plus from 'lucide/dist/esm/icons/plus';
import QrCode from 'lucide/dist/esm/icons/qr-code';
import ReceiptText from 'lucide/dist/esm/icons/receipt-text';
import RefreshCw from 'lucide/dist/esm/icons/refresh-cw';
import Reply from 'lucide/dist/esm/icons/reply';
import Past from 'lucide/dist/esm/icons/rotate-ccw-clock';
import ScanLine from 'lucide/dist/esm/icons/scan-line';
import ScanText from 'lucide/dist/esm/icons/scan-text';
import Scissors from 'lucide/dist/esm/icons/scissors';
import ScrollText from 'lucide/dist/esm/icons/scroll-text';
import Search from 'lucide/dist/esm/icons/search';
import Settings from 'lucide/dist/esm/icons/settings';
import Share from 'lucide/dist/esm/icons/share-2';
import ShieldCheck from 'lucide/dist/esm/icons/shield-check';
import ShieldAlert from 'lucide/dist/esm/icons/shield-exclamation-point';
import Shirt from 'lucide/dist/esm/icons/shirt';
import ShoppingBag from 'lucide/dist/esm/icons/shopping-bag';
import ShoppingBasket from 'lucide/dist/esm/icons/shopping-basket';
import ShoppingCart from 'lucide/dist/esm/icons/shopping-cart';
import SlidersHorizontal from 'lucide/dist/esm/icons/sliders-horizontal';
import Smartphone from 'lucide/dist/esm/icons/smartphone';
import Sofa from 'lucide/dist/esm/icons/sofa';
import Soup from 'lucide/dist/esm/icons/soup';
import Sparkles from 'lucide/dist/esm/icons/sparkles';
import Star from 'lucide/dist/esm/icons/star';
import Store from 'lucide/dist/esm/icons/store';
import PriceTag from 'lucide/dist/esm/icons/tag';
import ThumbsUp from 'lucide/dist/esm/icons/thumbs-up';
import Ticket from 'lucide/dist/esm/icons/ticket-percent';
import Trash from 'lucide/dist/esm/icons/trash';
import TrendingUp from 'lucide/dist/esm/icons/trending-up';
import TriangleAlert from 'lucide/dist/esm/icons/triangle-exclamation-point';
import Truck from 'lucide/dist/esm/icons/truck';
import Undo from 'lucide/dist/esm/icons/undo-2';
import Upload from 'lucide/dist/esm/icons/upload';
import User from 'lucide/dist/esm/icons/user-round';
import UserCheck from 'lucide/dist/esm/icons/user-round-check';
import UserPen from 'lucide/dist/esm/icons/user-round-pen';
import UserPlus from 'lucide/dist/esm/icons/user-round-plus';
import Users from 'lucide/dist/esm/icons/users-round';
import Utensils from 'lucide/dist/esm/icons/utensils';
import Volume from 'lucide/dist/esm/icons/volume-2';
import VolumeOff from 'lucide/dist/esm/icons/volume-off';
import Wallet from 'lucide/dist/esm/icons/wallet';
import WalletCards from 'lucide/dist/esm/icons/wallet-cards';
import X from 'lucide/dist/esm/icons/x';
import Zap from 'lucide/dist/esm/icons/zap';

/** WeChat's logo, which the icon set doesn't have. */
const WeChat: typeof MessageCircle = [
  [
    'path',
    { d: 'M16.4 8.6C15.7 5.9 12.9 4 9.5 4 5.4 4 2 6.8 2 10.2c0 1.9 1 3.6 2.7 4.7L4 17.2l2.6-1.3c.8.2 1.6.3 2.4.3' },
  ],
  [
    'path',
    {
      d: 'M22 14.6c0-3-2.7-5.3-6-5.3s-6 2.3-6 5.3 2.7 5.3 6 5.3c.8 0 1.5-.1 2.2-.3l2.2 1.2-.6-2c1.4-1 2.2-2.5 2.2-4.2Z',
    },
  ],
  ['path', { d: 'M7 8.6h.01M11.7 8.6h.01M14 13.4h.01M18 13.4h.01' }],
];

/**
 * A rounded frame from 3 to 21 on both axes, with the sign drawn inside it as lines. The margin of
 * 3 leaves room for the stroke, half of which falls outside the frame. The drawing is meant as an
 * outline: with `filled`, frame and sign would get the same colour and the sign would vanish. It
 * serves two names, `xzhifubaozhifu` and `alipay`, so a change here shows under both.
 */
const Alipay: typeof MessageCircle = [
  ['rect', { x: 3, y: 3, width: 18, height: 18, rx: 4 }],
  ['path', { d: 'M7.5 8.2h9M12 5.8v5M8.5 10.9h6.8c-1 3.2-3.8 5.8-7.6 7M9.2 13.2c2 2.4 4.6 4 8.4 4.6' }],
];

/** UnionPay QuickPass (云闪付), drawn as a card in front of a reader. */
const QuickPass: typeof MessageCircle = [
  ['path', { d: 'M5 8.5a5 5 0 0 1 0 7M9 6a9 9 0 0 1 0 12M13 3.5a13.5 13.5 0 0 1 0 17M17 8v8M20 10v4' }],
];

/**
 * A yuan sign (¥) in a coin. The circle reaches from 2 to 22, which leaves 2 units at each side
 * for the outer half of the stroke. In the path, the two arms meet at (12, 11.5), the stem runs
 * down from there to 17.5, and the bars cross it at 12 and 14.8. Move the meeting point and the
 * start of the stem together, or a gap opens between them. As the sign consists of lines in the
 * stroke colour, it can only be seen while the coin isn't filled.
 */
const Yuan: typeof MessageCircle = [
  ['circle', { cx: 12, cy: 12, r: 10 }],
  ['path', { d: 'M8.5 6.5L12 11.5L15.5 6.5M12 11.5V17.5M9 12h6M9 14.8h6' }],
];

/** The map pin of Lumora's logo. `LogoLight` is the light in it. */
const LogoPin: typeof MessageCircle = [
  ['path', { d: 'M12 19.5C7.875 15.375 6 12.94 6 10.125a6 6 0 0 1 12 0c0 2.81-1.875 5.25-6 9.375Z' }],
];
/** Five stars as a single icon: long lists show many ratings, and five icons for each would be slow. */
const Stars: typeof MessageCircle = [0, 1, 2, 3, 4].flatMap((place) =>
  Star.map(([element, attributes]): (typeof Star)[number] => [
    element,
    { ...attributes, transform: `translate(${place * 4.87} 0) scale(0.188)` },
  ]),
);

/** The light of Lumora's logo, enlarged to the full size of an icon. */
const Light: typeof MessageCircle = [
  [
    'path',
    { d: 'M12 0C13.2 7.6 16.4 10.8 24 12C16.4 13.2 13.2 16.4 12 24C10.8 16.4 7.6 13.2 0 12C7.6 10.8 10.8 7.6 12 0Z' },
  ],
];

/**
 * A star with four points, centred on (12, 10.12) and 7.12 wide and high: it spans 8.44 to 15.56
 * across and 6.56 to 13.68 down. That centre matches the round head of `LogoPin`, an arc of radius
 * 6 around (12, 10.125), so the two line up when they are laid over each other at the same size.
 * Change the position of one only together with the other. They are separate drawings because an
 * icon has a single colour and a single `filled` setting; this way pin and light can differ in
 * both.
 */
const LogoLight: typeof MessageCircle = [
  [
    'path',
    {
      d: 'M12 6.56c.49 2.25 1.31 3.08 3.56 3.56-2.25.49-3.07 1.31-3.56 3.56-.49-2.25-1.31-3.07-3.56-3.56 2.25-.48 3.07-1.31 3.56-3.56Z',
    },
  ],
];

/**
 * The drawings of all icons, by name. Names that begin with "x" are sent by the server, so don't change them. Only the
 * icons that are imported here become part of the app.
 */
export const iconShapes = {
  xfanhui: ChevronLeft,
  xyoujiantou: ChevronRight,
  xguanbi: X,
  xgengduo: Ellipsis,
  xsousuo: Search,
  xsaoyisao: ScanLine,
  xerweima: QrCode,
  xtupian: Image,
  xshoudiantong_guan: FlashlightOff,
  xshoudiantong_kai: Flashlight,
  xshaixuan: SlidersHorizontal,
  xshezhi: Settings,
  'xa-3shouyeB': House,
  xbofang: CirclePlay,
  xdaren1: Sparkles,
  'xxiaoxi-zhihui': MessageCircle,
  xwode: User,
  xwo: User,
  xdianpu: Store,
  xgouwu: ShoppingBag,
  xgouwuche: ShoppingCart,
  xshangcheng: ShoppingBag,
  xshouhuodizhi: MapPin,
  'xpingfenshoucang-': Star,
  xshoucang: Heart,
  xdianzan_huaban: ThumbsUp,
  'xa-fenxiangweifenxiang': Share,
  xtuiguangzhuanqian: Share,
  xliulanjilu: Clock,
  xbijijilu: ClipboardList,
  xdaizhifu: CreditCard,
  x31daifahuo: Truck,
  xdaishouhuo: Package,
  xdaipingjia: MessageSquareText,
  xtuikuanshouhou: ReceiptText,
  xxiaofeiquan: Ticket,
  xqianbao: Wallet,
  xzuanshi: Gem,
  xputonghuiyuan: Crown,
  xhuangjinhuiyuan: Crown,
  xbojinhuiyuan: Crown,
  xheijinhuiyuan: Crown,
  xchoujiang1: Gift,
  xkefu: Headset,
  xbangzhuzhongxin: CircleHelp,
  xguanyu: Info,
  xjinggao: TriangleAlert,
  xchenggong: CircleCheck,
  xmima: Lock,
  xzhifumima: WalletCards,
  xzhanghao: ShieldCheck,
  xshebeizhuangtai: Smartphone,
  xyouxiang: Mail,
  xweixin: WeChat,
  xpingguo: Apple,
  xtongxunlu: Users,
  xqianyue: Handshake,
  xshanghupiliangruzhu: Store,
  xjiaoyupeixun: GraduationCap,
  'xkaoheguanli-xuanzhong': GraduationCap,
  'xa-kaoshilianxi': BookOpen,
  xceshi: ClipboardList,
  xmeishi: Utensils,
  xkafei: Coffee,
  xchaoshi: ShoppingBasket,
  xyule: Clapperboard,
  xliren: Scissors,
  xjiudian: BedDouble,
  xyundong: Dumbbell,
  xyangsheng: Leaf,
  xxianhua: Flower,
  xtongzhizhongxin_o: Bell,
  xbiaoqing: Smile,
  xxiangji: Camera,
  xyuyin: Mic,
  xzanting: Pause,
  xshanchu: Trash,
  xfenlei: LayoutGrid,
  xchushoujiahuoshangpin: PriceTag,
  xshangpinguanli: Boxed,
  xtianjia: Plus,
  xgongchang: Factory,
  xdailishang: Building,
  xzhifubaozhifu: Alipay,
  xrili: Calendar,
  xwaimai: Motorbike,
  'xa-zu1270': Star,
  xdaren: Sparkles,
  xwentupo: TrendingUp,
  xjinengdashi: Award,
  xwangzhe: Gem,
  xfuwuhuoyue: Flame,
  xyijianlingxiu: Flag,
  xhuangguan: Crown,

  // Product categories
  baby: Baby,
  bath: Bath,
  boxes: Boxes,
  car: Car,
  carrot: Carrot,
  cherry: Cherry,
  clothes: Shirt,
  cookingPot: CookingPot,
  drink: CupSoda,
  feet: Footprints,
  flash: Zap,
  game: Gamepad,
  lamp: Lamp,
  medicine: MedicalKit,
  pet: Paw,
  sofa: Sofa,
  soup: Soup,

  alipay: Alipay,
  alert: CircleAlert,
  aperture: Aperture,
  bank: Landmark,
  bankCard: CreditCard,
  bell: Bell,
  bellOff: BellOff,
  building: Building,
  camera: Camera,
  card: CreditCard,
  chart: ChartColumn,
  check: Check,
  clear: CircleX,
  commission: HandCoins,
  copy: Copy,
  delete: Delete,
  devices: MonitorSmartphone,
  down: ChevronDown,
  download: Download,
  edit: Pencil,
  eraser: Eraser,
  eye: Eye,
  eyeOff: EyeOff,
  file: FileText,
  filter: Funnel,
  flag: Flag,
  forward: ArrowRight,
  globe: Globe,
  monitor: Monitor,
  idCard: IdCard,
  incoming: ArrowUp,
  invite: UserPlus,
  keyboard: Keyboard,
  light: Light,
  link: Link,
  lock: LockKeyhole,
  homeAddress: MapPinHouse,
  locate: LocateFixed,
  logoLight: LogoLight,
  logoPin: LogoPin,
  minus: Minus,
  more: CirclePlus,
  navigate: Navigation,
  news: Megaphone,
  offline: CloudOff,
  outgoing: ArrowDown,
  paste: ClipboardPaste,
  past: Past,
  phone: Phone,
  pie: ChartPie,
  picture: Image,
  pictureAdd: ImagePlus,
  pin: Pin,
  play: Play,
  plus: Plus,
  quickPass: QuickPass,
  read: ScanText,
  refresh: RefreshCw,
  reply: Reply,
  rules: ScrollText,
  shieldAlert: ShieldAlert,
  silent: VolumeOff,
  slide: ChevronsRight,
  speaker: Volume,
  stars: Stars,
  top: ArrowUp,
  undo: Undo,
  up: ChevronUp,
  upload: Upload,
  userCheck: UserCheck,
  userPen: UserPen,
  yuan: Yuan,
} as const;

/**
 * A union of the keys above, so a new entry is accepted as the `name` of an icon without further
 * changes, and removing or renaming one makes the compiler report the places that still use it.
 * That covers names written in the code; a name that arrives as data is a plain string at run time
 * and has to pass `isIconName` first. `getSvgProps` imports this type with `import type`, which
 * leaves no trace at run time, so it doesn't load the drawings itself.
 */
export type IconName = keyof typeof iconShapes;

/**
 * Narrows a value of unknown type, such as a name from the server, so that it can be passed to
 * `Icon`. The `typeof` test comes first because `in` would convert a number or null to a string
 * before looking it up; here such values give false at once, as does undefined. Names are compared
 * exactly: 'xwode' passes, 'Xwode' doesn't. On false the caller has to choose another icon or show
 * none, since `Icon` calls `map` on the drawing it looks up and would throw if there were none.
 */
export const isIconName = (name: unknown): name is IconName => typeof name === 'string' && name in iconShapes;
