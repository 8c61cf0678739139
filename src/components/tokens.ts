import type { TextStyle, ViewStyle } from 'react-native';

import { FIGURES } from '../platform/view/fonts';

/** The look of Lumora in one place. Screens take colours, sizes and corners from here and nowhere else. */

export const colors = {
  accent: '#FF5000',
  accentPressed: '#E04500',
  /** Accent-coloured words on a light ground: dark enough to read. */
  accentText: '#C23C00',
  /** The ground of a smaller main button under the finger. */
  accentTextPressed: '#9E3000',
  accentSoft: '#FFF0E8',
  /** On a main button that waits for the page to be filled in. */
  accentTextFaint: '#A9603A',
  accentLine: '#FFD2BD',
  /** The chosen line among others. */
  accentFaint: '#FFF7ED',

  background: '#F6F2ED',
  card: '#FFFFFF',
  /** Home has a ground of its own. */
  homeGround: '#F9FAFB',
  /** Fields, quiet buttons and placeholders: a step below the background. */
  sunken: '#EDE7E0',
  line: '#E9E2DB',
  /** Around what is still empty or can't be turned, and between the parts of a field. */
  lineStrong: '#D5C8BC',

  text: '#211C18',
  textSoft: '#574F48',
  textFaint: '#6E665F',
  /** Words on the accent: 19 bold or larger. */
  onAccent: '#FFFFFF',

  /** The second strong surface: switches, quiet main buttons, the business side's head. */
  ink: '#2A211B',
  onInk: '#FFF6EF',
  onInkSoft: '#E8D9CC',
  inkPressed: '#4A3D34',
  /** The ground of what is chosen. */
  lit: '#FFC9A8',
  /** The same over a picture. */
  litVeil: 'rgba(255, 201, 168, 0.48)',
  /** Words on bright gradients. */
  onGold: '#3D1800',
  /** The part of a bar on them that is still to be filled. */
  onGoldFaint: 'rgba(61, 24, 0, 0.2)',
  /** Lights that are on: an instalment that has been paid, on white and on cyan. */
  ember: '#FF8A4C',
  gold: '#FFC24A',
  /** One that is still to come, on cyan. */
  onCyanFaint: 'rgba(255, 255, 255, 0.24)',
  /** A bar of a chart while another one is pressed. */
  emberPale: '#FFB68C',
  /** Shops in a chart, where takings stand beside them. */
  shops: '#3B82F6',
  shopsPale: '#B1CDFB',
  /** A page that is not shown, in the row of dots. */
  dot: '#CFC5BB',
  /** The ground of coupons. */
  ticket: '#FFF3D9',
  /** Where one would be torn. */
  ticketLine: '#E7CB8F',
  /** A conversation that stays above the others. */
  pinned: '#FBF8F5',
  ownBubble: '#D6E8FF',
  /** Bubbles that a quote has led to. */
  ownBubbleLit: '#B4D3FA',
  bubbleLit: '#FFE3CF',
  /** Beside a quote, and where the paper in a bubble would be torn. */
  quoteLine: '#7FA9DA',
  /** The lines of a voice that has yet to be heard. */
  voiceLine: '#C9BDB2',
  /** A switch that is off, an empty star. */
  off: '#8F857C',
  /** An icon or a day that can't be pressed. */
  idle: '#B8AEA5',
  /** Pale shapes while a page loads. */
  skeleton: '#EFEAE4',

  success: '#12734A',
  successSoft: '#E6F5ED',
  warning: '#8A5200',
  warningSoft: '#FDF3E1',
  danger: '#C42A1A',
  dangerSoft: '#FDECEA',
  /** Under news that nobody has read, where most of it is urgent. */
  alarmFaint: '#FEF2F2',
  dangerPressed: '#FBDFDC',
  info: '#2563EB',
  infoSoft: '#E9F0FE',
  /** For lists in which more things stand side by side than the states above tell apart. */
  cyan: '#0E7490',
  cyanSoft: '#E0F4F8',
  violet: '#6D3BC4',
  violetSoft: '#F1EAFC',

  /** How well an account is kept, beside a word that says so. */
  levelHigh: '#22C55E',
  levelMedium: '#F59E0B',
  levelLow: '#EF4444',

  /** Signs on ink. */
  toastGreen: '#7FD6A8',
  toastWarm: '#FFB68C',

  /** On the preview of a document that somebody sends. */
  stamp: '#9E1F14',
  stampGround: 'rgba(255, 255, 255, 0.75)',

  /** The icon of a task or a piece of news, by its kind. Words beside it stay ink. */
  taskBlue: '#3B82F6',
  taskAmber: '#F59E0B',
  taskViolet: '#8B5CF6',
  taskGrey: '#64748B',
  taskRed: '#EF4444',

  /** Behind the signs of the platform's own accounts. */
  business: '#35589B',
  services: '#2F5FA8',
  /** The head of the talent centre, until its talent is certified. */
  talent: '#10B981',
  talentPressed: '#0EA371',

  /** Buying together, bringing a price down, and the way back to either once it runs. */
  coral: '#FF6B6B',
  rose: '#E85D5D',
  running: '#EA580C',
  /** Behind the name of a race for levels that brings no colour of its own, and where every such ground ends. */
  race: '#EA580C',
  raceNight: '#1E293B',
  /** The second and third place, after gold. */
  silver: '#D8DDE3',
  bronze: '#E9B188',

  wechat: '#07C160',
  alipay: '#1677FF',
  star: '#FFAA1D',
  badge: '#FF4444',
  favorite: '#FACC15',
  scrim: 'rgba(33, 28, 24, 0.48)',
  glow: 'rgba(255, 255, 255, 0.36)',
  /** The ground of a picture that fills the screen. */
  darkroom: '#0E0B09',
  /** Over a picture, for what is drawn on it. */
  shade: 'rgba(14, 11, 9, 0.32)',
  shadeDeep: 'rgba(14, 11, 9, 0.6)',
  /** Over the blurred cover around a film. */
  filmVeil: 'rgba(0, 0, 0, 0.45)',
  /** Over a photo that white words lie on. */
  veil: 'rgba(0, 0, 0, 0.4)',
  onDark: 'rgba(255, 255, 255, 0.92)',
  /** A round button on the camera's picture, off and on. */
  onDarkFaint: 'rgba(255, 255, 255, 0.16)',
  onDarkLit: 'rgba(255, 255, 255, 0.32)',
  /** Around the scanner's frame, and over the whole picture while a code is worked on. */
  cameraShade: 'rgba(0, 0, 0, 0.6)',
  cameraCover: 'rgba(0, 0, 0, 0.7)',
  scanning: '#2BD576',
  /** Over a picture that is on its way. */
  pictureShade: 'rgba(14, 11, 9, 0.56)',
  /** Over the colour of a bank's card, from corner to corner. */
  cardVeil: 'rgba(8, 16, 40, 0.26)',
  cardVeilDeep: 'rgba(8, 16, 40, 0.44)',
  /** Under words and buttons on cyan. */
  cyanShade: 'rgba(6, 50, 64, 0.42)',
  transparent: 'transparent',
} as const;

export type Color = keyof typeof colors;

/** From top to bottom. */
export const gradients = {
  /** Behind the head of the pages about shops. */
  shops: ['#F97316', '#F97316', '#9CA3AF'],
  /** The warm light behind the head of the sign-in. */
  welcome: ['#FFD9C4', '#FFEFE6', '#FFFFFF'],
  /** The same in a low head. */
  gate: ['#FFD9C4', '#FFEFE6'],
  /** Over the lower edge of a text that goes on. */
  more: ['#FFFFFF00', '#FFFFFF'],
  /** The same where the text stands on the ground of a page. */
  moreOnGround: ['#F6F2ED00', '#F6F2ED'],
  /** The same, over the ground of a page. */
  profile: ['#FFD9C4', '#F6F2ED'],
  /** Over what has gone well. */
  success: ['#FFE4D3', '#FFFFFF'],
  /** Over a film, where white words stand: at its head, at its foot, and on a small cover. */
  filmHead: ['rgba(14, 11, 9, 0.6)', 'rgba(14, 11, 9, 0)'],
  filmFoot: ['rgba(14, 11, 9, 0)', 'rgba(14, 11, 9, 0.62)', 'rgba(14, 11, 9, 0.88)'],
  filmCover: ['rgba(14, 11, 9, 0)', 'rgba(14, 11, 9, 0.78)', 'rgba(14, 11, 9, 0.9)'],
  /** Over the foot of a photo, where its name stands. */
  photoFoot: ['rgba(0, 0, 0, 0)', 'rgba(0, 0, 0, 0.5)'],
  /** Follows the line that runs through the scanner's frame. */
  scanning: ['rgba(43, 213, 118, 0)', 'rgba(43, 213, 118, 0.32)'],
  /** Behind who gets the money at a counter; from corner to corner. */
  counter: ['#FF5000', '#FF7A3D'],
  /** Behind what talents have earned; from corner to corner. */
  talents: ['#FF6A1F', '#FF8F4F'],
  /** Behind the name of one shop. */
  shop: ['#E84800', '#FF5000'],
  /** Posters, which have to shine among others. */
  poster: ['#FFC24A', '#FF7A3D'],
  /** Behind the head of the page that proves who somebody is. */
  identity: ['#D9EEEA', '#F6F2ED'],
  /** Behind how many diamonds somebody has; from corner to corner. */
  diamonds: ['#FFB13D', '#FF8A2B'],
  /** Behind the shops that have joined an agent's region today. */
  newShops: ['#2D64BF', '#2855A5'],
  /** Everything about dividends. */
  dividend: ['#0E7490', '#155E75'],
  /** Behind the figures of a talent; certified ones have the `counter`'s. From corner to corner. */
  talent: ['#10B981', '#34D399'],
  /** Behind the invitation to become one, with white words on it. */
  becomeTalent: ['#0E7A55', '#0A5C48'],
} as const;

/** Behind the ink lines of an entrance; neighbours take different ones. */
export const lights = {
  peach: '#FFD3B8',
  butter: '#FFE3A3',
  mint: '#CFE9D4',
  lilac: '#E2D6F6',
  rose: '#FFD3DC',
  sky: '#CFE2F7',
} as const;

/** Distances; everything on a screen stands on this scale. */
export const space = { xxs: 2, xs: 4, s: 8, m: 12, l: 16, xl: 20, xxl: 28, xxxl: 40 } as const;

/** m for what lies in a card, l for a card, xl for a sheet. */
export const radius = { s: 8, m: 14, l: 20, xl: 24, full: 999 } as const;

/** What people read at length follows the text size of their phone further than other words. */
export const READING_GROWTH = 2;

export const typography = {
  display: { fontSize: 28, lineHeight: 36, fontWeight: '700' },
  heading: { fontSize: 22, lineHeight: 32, fontWeight: '700' },
  /** On the accent, where smaller words are hard to read. */
  button: { fontSize: 19, lineHeight: 24, fontWeight: '700' },
  title: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  /** Names in lists, chat, what people typed. */
  lead: { fontSize: 17, lineHeight: 24, fontWeight: '400' },
  body: { fontSize: 15, lineHeight: 24, fontWeight: '400' },
  small: { fontSize: 13, lineHeight: 20, fontWeight: '400' },
  caption: { fontSize: 12, lineHeight: 16, fontWeight: '400' },
} as const;

/** For amounts, counts and countdowns. The face has one weight: asking for another makes phones leave it. */
const figure: TextStyle = { fontFamily: FIGURES, fontVariant: ['tabular-nums'] };

export const figures = {
  /** Once on a screen. */
  l: { ...figure, fontSize: 48, lineHeight: 52 },
  m: { ...figure, fontSize: 28, lineHeight: 32 },
  s: { ...figure, fontSize: 20, lineHeight: 24 },
  xs: { ...figure, fontSize: 16, lineHeight: 24 },
};

/** Only what floats has a shadow; a card lies flat on the page. */
export const shadow = {
  card: {},
  /** What is switched on, in a track. */
  raised: { boxShadow: '0 1px 4px rgba(74, 50, 32, 0.14)' },
  float: { boxShadow: '0 2px 6px rgba(74, 50, 32, 0.08), 0 12px 32px rgba(74, 50, 32, 0.14)' },
} as const;

/** For what is told by colour alone: it keeps its own where people have chosen theirs for every page of their browser. */
export const ownColors = { forcedColorAdjust: 'none' } as ViewStyle;

/** Of the bar at the top of a page, without what the phone keeps above it. */
export const HEADER_HEIGHT = 48;

/** The smallest side of anything that is pressed. */
export const TOUCH_SIZE = 44;

/** Of what takes the rest of a row that wraps. It never shrinks: a phone's row doesn't wrap for its one child that may. */
export const FILLS = { flexGrow: 1, maxWidth: '100%' } as const;

/** Of words beside a picture, in a row that wraps: where they would have no room, they stand below it. */
export const BESIDE_PICTURE = { ...FILLS, flexBasis: 120 } as const;
