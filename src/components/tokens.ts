/** The look of Lumora in one place. Screens take colours, sizes and corners from here and nowhere else. */

export const colors = {
  accent: '#FF5000',
  accentPressed: '#E04500',
  /** Accent-coloured words on a light ground: dark enough to read. */
  accentText: '#D24200',
  accentSoft: '#FFF0E8',
  /** On a main button that waits for the page to be filled in. */
  accentTextFaint: '#C98462',
  accentLine: '#FFD2BD',
  /** The chosen line among others. */
  accentFaint: '#FFF7ED',

  background: '#FAF8F6',
  card: '#FFFFFF',
  /** Fields, quiet buttons and placeholders: a step below the background. */
  sunken: '#F3F0EC',
  line: '#ECE7E2',

  text: '#211C18',
  textSoft: '#6A625B',
  textFaint: '#8F8780',
  onAccent: '#FFFFFF',

  success: '#178A55',
  successSoft: '#E6F5ED',
  warning: '#A8650A',
  warningSoft: '#FDF3E1',
  danger: '#D4301F',
  dangerSoft: '#FDECEA',
  info: '#2563EB',
  infoSoft: '#E9F0FE',

  wechat: '#07C160',
  alipay: '#1677FF',
  star: '#FFAA1D',
  badge: '#FF4444',
  favorite: '#FACC15',
  scrim: 'rgba(33, 28, 24, 0.48)',
  glow: 'rgba(255, 255, 255, 0.36)',
  /** The ground of a picture that fills the screen. */
  darkroom: '#0E0B09',
  onDark: 'rgba(255, 255, 255, 0.92)',
  /** A round button on the camera's picture, off and on. */
  onDarkFaint: 'rgba(255, 255, 255, 0.16)',
  onDarkLit: 'rgba(255, 255, 255, 0.32)',
  /** Around the scanner's frame, and over the whole picture while a code is worked on. */
  cameraShade: 'rgba(0, 0, 0, 0.6)',
  cameraCover: 'rgba(0, 0, 0, 0.7)',
  scanning: '#2BD576',
  transparent: 'transparent',
} as const;

export type Color = keyof typeof colors;

/** From top to bottom. */
export const gradients = {
  /** Behind the head of the pages about shops. */
  shops: ['#F97316', '#F97316', '#9CA3AF'],
  /** The warm light behind the head of the sign-in. */
  welcome: ['#FFD9C4', '#FFEFE6', '#FFFFFF'],
  /** The same, over the ground of a page. */
  profile: ['#FFD9C4', '#FDEBE1', '#FAF8F6'],
  /** Behind the name of one shop. */
  shop: ['#F97316', '#FF5000'],
} as const;

/** Distances; everything on a screen stands on this scale. */
export const space = { xxs: 2, xs: 4, s: 8, m: 12, l: 16, xl: 20, xxl: 28, xxxl: 40 } as const;

export const radius = { s: 8, m: 12, l: 16, xl: 24, full: 999 } as const;

export const typography = {
  display: { fontSize: 34, lineHeight: 42, fontWeight: '700' },
  heading: { fontSize: 22, lineHeight: 30, fontWeight: '700' },
  title: { fontSize: 17, lineHeight: 24, fontWeight: '600' },
  body: { fontSize: 15, lineHeight: 22, fontWeight: '400' },
  small: { fontSize: 13, lineHeight: 18, fontWeight: '400' },
  caption: { fontSize: 11, lineHeight: 15, fontWeight: '400' },
} as const;

/** Soft depth: a card lies on the page, a floating thing hangs above it. */
export const shadow = {
  card: { boxShadow: '0 1px 2px rgba(74, 50, 32, 0.04), 0 4px 16px rgba(74, 50, 32, 0.05)' },
  float: { boxShadow: '0 2px 6px rgba(74, 50, 32, 0.08), 0 12px 32px rgba(74, 50, 32, 0.14)' },
} as const;

/** The smallest side of anything that is pressed. */
export const TOUCH_SIZE = 44;

/** On a wide window the app keeps a phone's width. */
export const MAX_WIDTH = 480;
