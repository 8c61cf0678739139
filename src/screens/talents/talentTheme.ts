import { gradients, type Color } from '../../components/tokens';

export interface TalentTheme {
  /** Of the page's head and its main buttons, with the words on it. */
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
  normal: {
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

/** The colours of a talent's level; those who are none yet have the first. */
export const talentTheme = (certified = false): TalentTheme => THEMES[certified ? 'certified' : 'normal'];
