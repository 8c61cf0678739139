import { StyleSheet, type TextStyle } from 'react-native';

import { MONOSPACE } from '../../platform/view/fonts';
import { colors, radius, space, typography, type Color } from '../tokens';
import type { Role } from './readBlocks';

export interface RichTextLook extends Record<Role, TextStyle> {
  link: TextStyle;
  strong: TextStyle;
  code: TextStyle;
  /** Between two blocks, and between two items of a list. */
  gap: number;
  /** The height of a line, in which dots and numbers are centred. */
  line: number;
}

/** The sizes that a text from the server is set in: an article to be read, a description, and words beside others. */
export type TextSize = 17 | 15 | 13;

const LINES = { 17: 28, 15: 24, 13: 20 };

const SMALLER_HEADINGS: Pick<RichTextLook, 'heading1' | 'heading2' | 'heading3'> = {
  heading1: { fontSize: 20, lineHeight: 28, fontWeight: '700' },
  heading2: { ...typography.title, fontWeight: '700' },
  heading3: { fontSize: 15, lineHeight: 24, fontWeight: '600' },
};

/** One typography for every text that came as HTML, whatever its author chose. */
export function lookOf(size: TextSize, link: Color, underlined: boolean): RichTextLook {
  const text = { fontSize: size, lineHeight: LINES[size], color: colors.text };
  const large = size === 17;
  const headings = large
    ? { heading1: typography.display, heading2: typography.heading, heading3: typography.title }
    : SMALLER_HEADINGS;
  // Nearer to what they name than to what has ended: the gap lies on both sides.
  const room = { marginTop: large ? space.m : space.s, marginBottom: large ? -space.s : -space.xs };
  return {
    text,
    paragraph: text,
    heading1: { ...headings.heading1, ...room },
    heading2: { ...headings.heading2, ...room },
    heading3: { ...headings.heading3, ...room },
    preformatted: {
      padding: space.m,
      borderRadius: radius.m,
      backgroundColor: colors.sunken,
      fontFamily: MONOSPACE,
      fontSize: 13,
      lineHeight: 20,
    },
    link: { color: colors[link], fontWeight: '600', ...(underlined && { textDecorationLine: 'underline' }) },
    strong: styles.strong,
    code: styles.code,
    gap: large ? space.l : space.m,
    line: LINES[size],
  };
}

const styles = StyleSheet.create({
  strong: { fontWeight: '600' },
  code: { backgroundColor: colors.sunken, fontFamily: MONOSPACE, fontSize: 13 },
});
