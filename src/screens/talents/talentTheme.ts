import { colors, gradients, type Color } from '../../components/tokens';

export interface TalentTheme {
  headerBackground: Color;
  /** Colours of the main buttons. `onButton` is also the text colour in the header. */
  buttonBackground: Color;
  buttonPressed: Color;
  onButton: Color;
  /** For text on white and the outline of buttons. */
  text: Color;
  border: Color;
  /** A very light shade of the theme's colour. */
  softBackground: Color;
  gradient: string[];
  /** Whether the list of earnings shows amounts as money or as coupons. */
  currency: 'money' | 'coupons';
}

const THEMES = {
  /** Grey until the level is loaded, so that the page doesn't switch from one colour to another. */
  unknown: {
    headerBackground: 'background',
    buttonBackground: 'sunken',
    buttonPressed: 'sunken',
    onButton: 'text',
    text: 'textSoft',
    border: 'line',
    softBackground: 'background',
    gradient: [colors.sunken],
    currency: 'money',
  },
  normal: {
    headerBackground: 'talent',
    buttonBackground: 'talent',
    buttonPressed: 'talentPressed',
    onButton: 'text',
    text: 'success',
    border: 'lineStrong',
    softBackground: 'successSoft',
    gradient: [...gradients.talent],
    currency: 'coupons',
  },
  certified: {
    headerBackground: 'accent',
    buttonBackground: 'accent',
    buttonPressed: 'accentPressed',
    onButton: 'onAccent',
    text: 'accentText',
    border: 'accentLine',
    softBackground: 'accentSoft',
    gradient: [...gradients.counter],
    currency: 'money',
  },
} satisfies Record<string, TalentTheme>;

/**
 * Returns the colours for certified talents (true) or for all other users (false). Undefined means that this isn't
 * known yet.
 */
export const getTalentTheme = (certified?: boolean): TalentTheme =>
  THEMES[certified === undefined ? 'unknown' : certified ? 'certified' : 'normal'];
