import { colors, gradients, type Color } from '../../components/tokens';

export interface TalentTheme {
  head: Color;
  /** Of the main buttons, with the words on them and in the page's head. */
  primary: Color;
  pressed: Color;
  onPrimary: Color;
  /** Words on white, and the line around them. */
  words: Color;
  line: Color;
  /** A breath of the colour. */
  soft: Color;
  gradient: string[];
  /** How the ledger draws what came in. */
  income: 'money' | 'coupons';
}

const THEMES = {
  /** Until the level is known: it has no colour that would jump to another. */
  unknown: {
    head: 'background',
    primary: 'sunken',
    pressed: 'sunken',
    onPrimary: 'text',
    words: 'textSoft',
    line: 'line',
    soft: 'background',
    gradient: [colors.sunken],
    income: 'money',
  },
  normal: {
    head: 'talent',
    primary: 'talent',
    pressed: 'talentPressed',
    onPrimary: 'text',
    words: 'success',
    line: 'lineStrong',
    soft: 'successSoft',
    gradient: [...gradients.talent],
    income: 'coupons',
  },
  certified: {
    head: 'accent',
    primary: 'accent',
    pressed: 'accentPressed',
    onPrimary: 'onAccent',
    words: 'accentText',
    line: 'accentLine',
    soft: 'accentSoft',
    gradient: [...gradients.counter],
    income: 'money',
  },
} satisfies Record<string, TalentTheme>;

/** The colours of a talent's level; those who are none yet have the normal ones. */
export const talentTheme = (certified?: boolean): TalentTheme =>
  THEMES[certified === undefined ? 'unknown' : certified ? 'certified' : 'normal'];
