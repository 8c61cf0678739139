import { StyleSheet, type TextStyle } from 'react-native';

import { MONOSPACE_FONT } from '../../platform/view/fonts';
import { colors, radius, space, typography, type Color } from '../tokens';
import type { TextRole } from './parseHtmlBlocks';

export interface RichTextStyles extends Record<TextRole, TextStyle> {
  link: TextStyle;
  strong: TextStyle;
  code: TextStyle;
  gap: number;
  /** Line height, needed to centre the dots and numbers of a list on their line. */
  line: number;
}

/** Font size of the text: 17 for an article, 15 for a description, 13 for a text next to other content. */
export type TextSize = 17 | 15 | 13;

const LINE_HEIGHTS = { 17: 28, 15: 24, 13: 20 };

const SMALLER_HEADINGS: Pick<RichTextStyles, 'heading1' | 'heading2' | 'heading3'> = {
  heading1: { fontSize: 20, lineHeight: 28, fontWeight: '700' },
  heading2: { ...typography.title, fontWeight: '700' },
  heading3: { fontSize: 15, lineHeight: 24, fontWeight: '600' },
};

/** Returns the text styles for HTML from the server. The fonts and sizes in the HTML itself are ignored. */
export function getRichTextStyles(size: TextSize, link: Color, underlined: boolean): RichTextStyles {
  const text = { fontSize: size, lineHeight: LINE_HEIGHTS[size], color: colors.text };
  const large = size === 17;
  const headings = large
    ? { heading1: typography.display, heading2: typography.heading, heading3: typography.title }
    : SMALLER_HEADINGS;
  // A heading is closer to the text below it than to the text above it. The negative margin reduces the gap between
  // blocks.
  const headingMargins = { marginTop: large ? space.m : space.s, marginBottom: large ? -space.s : -space.xs };
  return {
    text,
    paragraph: text,
    heading1: { ...headings.heading1, ...headingMargins },
    heading2: { ...headings.heading2, ...headingMargins },
    heading3: { ...headings.heading3, ...headingMargins },
    preformatted: {
      padding: space.m,
      borderRadius: radius.m,
      backgroundColor: colors.sunken,
      fontFamily: MONOSPACE_FONT,
      fontSize: 13,
      lineHeight: 20,
    },
    link: { color: colors[link], fontWeight: '600', ...(underlined && { textDecorationLine: 'underline' }) },
    strong: styles.strong,
    code: styles.code,
    gap: large ? space.l : space.m,
    line: LINE_HEIGHTS[size],
  };
}

const styles = StyleSheet.create({
  strong: { fontWeight: '600' },
  code: { backgroundColor: colors.sunken, fontFamily: MONOSPACE_FONT, fontSize: 13 },
});
