import type { TextStyle, ViewStyle } from 'react-native';

import { NUMBER_FONT } from '../platform/view/fonts';

/** The design of the whole app: its colours, sizes and text styles. Screens use no other values. */

export const colors = {
  accent: '#FF5000',
  accentPressed: '#E04500',
  /** Text in the accent colour on a light background: `accent` itself would be too bright to read. */
  accentText: '#C23C00',
  /** Background of a small main button while it is pressed. */
  accentTextPressed: '#9E3000',
  accentSoft: '#FFF0E8',
  /** Text of a main button that is disabled until the page is filled in. */
  accentTextFaint: '#A9603A',
  accentLine: '#FFD2BD',
  /** Background of a selected option or an unread notification. */
  accentFaint: '#FFF7ED',

  background: '#F6F2ED',
  card: '#FFFFFF',
  homeBackground: '#F9FAFB',
  /** Text fields, secondary buttons and placeholders: a little darker than `background`. */
  sunken: '#EDE7E0',
  line: '#E9E2DB',
  /** Borders of empty upload fields and disabled checkboxes, and lines within a field. */
  lineStrong: '#D5C8BC',

  text: '#211C18',
  textSoft: '#574F48',
  textFaint: '#6E665F',
  /** Text on the accent colour. It must be bold and at least 19 points large. */
  onAccent: '#FFFFFF',

  /** Dark background, such as that of secondary buttons and of the header on the business side. */
  ink: '#2A211B',
  onInk: '#FFF6EF',
  onInkSoft: '#E8D9CC',
  inkPressed: '#4A3D34',
  /** Background of what the user has selected, such as a filter. */
  lit: '#FFC9A8',
  /** Covers an image that the user has selected. */
  selectedOverlay: 'rgba(255, 201, 168, 0.48)',
  /** Text on bright gradients. */
  onGold: '#3D1800',
  /** The empty part of a progress bar on a bright gradient. */
  onGoldFaint: 'rgba(61, 24, 0, 0.2)',
  /** Marks instalments of a dividend that have been paid out. Use `ember` on white, and `gold` on cyan. */
  ember: '#FF8A4C',
  gold: '#FFC24A',
  /** Instalments of a dividend that haven't been paid out yet, on cyan. */
  onCyanFaint: 'rgba(255, 255, 255, 0.24)',
  /** The other bars of a chart while one bar is selected. */
  emberPale: '#FFB68C',
  /** Bars that count shops, next to a chart with revenue. */
  shops: '#3B82F6',
  shopsPale: '#B1CDFB',
  /** Page dots, except for the dot of the current page. */
  inactiveDot: '#CFC5BB',
  /** Background of coupons. */
  ticket: '#FFF3D9',
  /** Dashed line on a coupon. */
  ticketLine: '#E7CB8F',
  /** Background of a conversation that the user has pinned to the top. */
  pinned: '#FBF8F5',
  ownBubble: '#D6E8FF',
  /** A message that is highlighted after the user has pressed a quote of it. */
  ownBubbleHighlighted: '#B4D3FA',
  bubbleHighlighted: '#FFE3CF',
  /** Line next to a quoted message, and dashed line in an order that was sent as a message. */
  quoteLine: '#7FA9DA',
  /** Sound wave of a voice message, where it hasn't been played yet. */
  unheardVoiceLine: '#C9BDB2',
  /** Switches that are off, and empty stars. */
  off: '#8F857C',
  /** Icons and calendar days that can't be pressed. */
  idle: '#B8AEA5',
  skeleton: '#EFEAE4',

  success: '#12734A',
  successSoft: '#E6F5ED',
  warning: '#8A5200',
  warningSoft: '#FDF3E1',
  danger: '#C42A1A',
  dangerSoft: '#FDECEA',
  /** Background of new notifications in a list where most of them are urgent. */
  alarmFaint: '#FEF2F2',
  dangerPressed: '#FBDFDC',
  info: '#2563EB',
  infoSoft: '#E9F0FE',
  /**
   * Additional colours for lists with so many categories that the colours for success, warning, danger and info aren't
   * enough.
   */
  cyan: '#0E7490',
  cyanSoft: '#E0F4F8',
  violet: '#6D3BC4',
  violetSoft: '#F1EAFC',

  /** Security level of an account, always next to a word that says the same. */
  levelHigh: '#22C55E',
  levelMedium: '#F59E0B',
  levelLow: '#EF4444',

  /** Icons and text on the dark `ink` background, such as in toasts. */
  toastGreen: '#7FD6A8',
  toastWarm: '#FFB68C',

  /** The watermark on the preview of a document that the user uploads. */
  stamp: '#9E1F14',
  stampBackground: 'rgba(255, 255, 255, 0.75)',

  /** Icons of tasks and notifications, depending on their type. The text next to them is dark. */
  taskBlue: '#3B82F6',
  taskAmber: '#F59E0B',
  taskViolet: '#8B5CF6',
  taskGrey: '#64748B',
  taskRed: '#EF4444',

  /** Backgrounds behind the icons of the app's own chat accounts. */
  business: '#35589B',
  services: '#2F5FA8',
  /** Header of the centre for 达人 (users who recommend shops), until the user has been certified. */
  talent: '#10B981',
  talentPressed: '#0EA371',

  /**
   * Campaigns: `coral` for group purchases (拼团), `rose` for price cuts (砍价), `running` for the link back to a campaign
   * that the user has joined.
   */
  coral: '#FF6B6B',
  rose: '#E85D5D',
  running: '#EA580C',
  /**
   * Gradient behind the title of a challenge between members. The server may replace the first colour, but not the
   * second one.
   */
  race: '#EA580C',
  raceNight: '#1E293B',
  /** Second and third place in a ranking. The first place is `gold`. */
  silver: '#D8DDE3',
  bronze: '#E9B188',

  wechat: '#07C160',
  alipay: '#1677FF',
  star: '#FFAA1D',
  badge: '#FF4444',
  favorite: '#FACC15',
  scrim: 'rgba(33, 28, 24, 0.48)',
  glow: 'rgba(255, 255, 255, 0.36)',
  /** Background of images and videos that fill the screen. */
  darkroom: '#0E0B09',
  /** Covers an image, so that text or icons on it can be read. */
  shade: 'rgba(14, 11, 9, 0.32)',
  shadeDeep: 'rgba(14, 11, 9, 0.6)',
  /** Covers the blurred image around a video. */
  videoOverlay: 'rgba(0, 0, 0, 0.45)',
  /** Covers a photo with white text on it. */
  imageOverlay: 'rgba(0, 0, 0, 0.4)',
  onDark: 'rgba(255, 255, 255, 0.92)',
  /** Round buttons on the camera image: off (`onDarkFaint`) and on (`onDarkLit`). */
  onDarkFaint: 'rgba(255, 255, 255, 0.16)',
  onDarkLit: 'rgba(255, 255, 255, 0.32)',
  /**
   * `cameraOverlay` surrounds the frame of the scanner. `cameraBusyOverlay` covers the whole image while a code is
   * processed.
   */
  cameraOverlay: 'rgba(0, 0, 0, 0.6)',
  cameraBusyOverlay: 'rgba(0, 0, 0, 0.7)',
  scanning: '#2BD576',
  /** Covers an image that is being uploaded. */
  imageLoadingOverlay: 'rgba(14, 11, 9, 0.56)',
  /** Diagonal gradient over the colour of a bank card. */
  bankCardOverlay: 'rgba(8, 16, 40, 0.26)',
  bankCardOverlayDark: 'rgba(8, 16, 40, 0.44)',
  /** Behind text and buttons on cyan. */
  onCyanOverlay: 'rgba(6, 50, 64, 0.42)',
  transparent: 'transparent',
} as const;

export type Color = keyof typeof colors;

/** Colours from top to bottom, unless a comment says otherwise. */
export const gradients = {
  /** Header of the home page. */
  shops: ['#F97316', '#F97316', '#9CA3AF'],
  /** Header of the sign-in page. */
  welcome: ['#FFD9C4', '#FFEFE6', '#FFFFFF'],
  /** Header of the dialog in which users agree to the privacy policy. */
  gate: ['#FFD9C4', '#FFEFE6'],
  /** Fades out the edge of a text or list that continues beyond it. */
  more: ['#FFFFFF00', '#FFFFFF'],
  /** Fades out the lower edge of a text that continues below, on the background of a page. */
  moreOnGround: ['#F6F2ED00', '#F6F2ED'],
  /** Header of the profile, the help and similar pages. */
  profile: ['#FFD9C4', '#F6F2ED'],
  /** Background of a success message. */
  success: ['#FFE4D3', '#FFFFFF'],
  /** Behind white text on a video: at the top, at the bottom, and on a small cover image. */
  filmHead: ['rgba(14, 11, 9, 0.6)', 'rgba(14, 11, 9, 0)'],
  filmFoot: ['rgba(14, 11, 9, 0)', 'rgba(14, 11, 9, 0.62)', 'rgba(14, 11, 9, 0.88)'],
  filmCover: ['rgba(14, 11, 9, 0)', 'rgba(14, 11, 9, 0.78)', 'rgba(14, 11, 9, 0.9)'],
  /** Lower edge of a photo, behind its name. */
  photoFoot: ['rgba(0, 0, 0, 0)', 'rgba(0, 0, 0, 0.5)'],
  /** Trail behind the line that moves through the frame of the code scanner. */
  scanning: ['rgba(43, 213, 118, 0)', 'rgba(43, 213, 118, 0.32)'],
  /** Diagonal gradient behind the name of the shop that receives a payment at the counter. */
  counter: ['#FF5000', '#FF7A3D'],
  /** Diagonal gradient behind the total earnings of all 达人 (users who recommend shops). */
  talents: ['#FF6A1F', '#FF8F4F'],
  /** Header of the coupon and takeaway pages, and background of a shop's payment poster. */
  shop: ['#E84800', '#FF5000'],
  /** Behind the QR code on a poster that users share. */
  poster: ['#FFC24A', '#FF7A3D'],
  /** Header of the page on which users verify their identity. */
  identity: ['#D9EEEA', '#F6F2ED'],
  /** Diagonal gradient behind the user's number of diamonds. */
  diamonds: ['#FFB13D', '#FF8A2B'],
  /** Behind the number of shops that have joined an agent's region today. */
  newShops: ['#2D64BF', '#2855A5'],
  /** Background of everything about dividends. */
  dividend: ['#0E7490', '#155E75'],
  /**
   * Diagonal gradient behind the earnings of a 达人 (a user who recommends shops) who isn't certified. Certified ones
   * have `counter` instead.
   */
  talent: ['#10B981', '#34D399'],
  /** Behind the invitation to become a 达人 (a user who recommends shops), which has white text. */
  becomeTalent: ['#0E7A55', '#0A5C48'],
} as const;

/** Circles behind icons. Neighbouring icons get different colours. */
export const pastelColors = {
  peach: '#FFD3B8',
  butter: '#FFE3A3',
  mint: '#CFE9D4',
  lilac: '#E2D6F6',
  rose: '#FFD3DC',
  sky: '#CFE2F7',
} as const;

/** All distances between elements, in points. */
export const space = { xxs: 2, xs: 4, s: 8, m: 12, l: 16, xl: 20, xxl: 28, xxxl: 40 } as const;

/** Use `m` within a card, `l` for a card, and `xl` for a bottom sheet. */
export const radius = { s: 8, m: 14, l: 20, xl: 24, full: 999 } as const;

/** Long texts may grow up to this factor with the user's font size. Other text grows less. */
export const MAX_LONG_TEXT_SCALE = 2;

export const typography = {
  display: { fontSize: 28, lineHeight: 36, fontWeight: '700' },
  heading: { fontSize: 22, lineHeight: 32, fontWeight: '700' },
  /** For text on the accent colour, where smaller text is hard to read. */
  button: { fontSize: 19, lineHeight: 24, fontWeight: '700' },
  title: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  /** For names in lists, chat messages, and text that the user types. */
  lead: { fontSize: 17, lineHeight: 24, fontWeight: '400' },
  body: { fontSize: 15, lineHeight: 24, fontWeight: '400' },
  small: { fontSize: 13, lineHeight: 20, fontWeight: '400' },
  caption: { fontSize: 12, lineHeight: 16, fontWeight: '400' },
} as const;

/**
 * For amounts, counts and countdowns. Don't set a `fontWeight`: the font has only one, and phones would use another
 * font instead.
 */
const numberFont: TextStyle = { fontFamily: NUMBER_FONT, fontVariant: ['tabular-nums'] };

export const numberTypography = {
  /** For the most important number of a screen: use it only once there. */
  l: { ...numberFont, fontSize: 48, lineHeight: 52 },
  m: { ...numberFont, fontSize: 28, lineHeight: 32 },
  s: { ...numberFont, fontSize: 20, lineHeight: 24 },
  xs: { ...numberFont, fontSize: 16, lineHeight: 24 },
};

/** Only floating elements have a shadow. Cards lie flat on the page. */
export const shadow = {
  card: {},
  /** The active element in a track, such as the knob of a switch. */
  raised: { boxShadow: '0 1px 4px rgba(74, 50, 32, 0.14)' },
  float: { boxShadow: '0 2px 6px rgba(74, 50, 32, 0.08), 0 12px 32px rgba(74, 50, 32, 0.14)' },
} as const;

/**
 * Keeps the colours of an element if the user has told the browser to replace all colours. Use it for elements that
 * only differ in colour.
 */
export const ignoreForcedColors = { forcedColorAdjust: 'none' } as ViewStyle;

/** Height of the header of a page, without the phone's status bar. */
export const HEADER_HEIGHT = 48;

/** Minimum width and height of everything that can be pressed. */
export const MIN_TOUCH_SIZE = 44;

/**
 * For an element that fills the rest of a row that wraps. Don't let it shrink: phones would then shrink it instead of
 * moving it to the next line.
 */
export const FILL_ROW = { flexGrow: 1, maxWidth: '100%' } as const;

/** For text next to an image. If there is too little space, it moves below the image. */
export const TEXT_BESIDE_IMAGE = { ...FILL_ROW, flexBasis: 120 } as const;
