/*
 * Passes the HTML and its width on to `RichText`, together with one constant set of styles that is
 * created when the module loads.
 */
import { StyleSheet } from 'react-native';

import { MONOSPACE } from '../../platform/fonts';
import { colors, radius, space } from '../tokens';
import { RichText, type RichTextLook } from './RichText';

/** A long text that is read from top to bottom, such as an agreement. */
export const AgreementRichText = (text: { html: string; width: number }) => <RichText look={look} {...text} />;

/**
 * `as const` keeps the weight as the literal '700'. As a general string, it wouldn't fit the type
 * of a text style.
 */
const HEADING = { fontWeight: '700', marginTop: space.l, marginBottom: space.s } as const;

/**
 * `quote` separates its children with `gap`. Gaps and margins add up, so a bottom margin in
 * `quoted` would widen that distance.
 */
const look: RichTextLook = StyleSheet.create({
  text: { fontSize: 14, lineHeight: 24 },
  paragraph: { marginBottom: space.m },
  heading1: { ...HEADING, fontSize: 20, lineHeight: 28 },
  heading2: { ...HEADING, fontSize: 18, lineHeight: 26 },
  heading3: { ...HEADING, fontSize: 16, lineHeight: 24 },
  preformatted: {
    marginBottom: space.m,
    padding: space.m,
    borderRadius: radius.s,
    backgroundColor: colors.sunken,
    fontFamily: MONOSPACE,
    fontSize: 13,
    lineHeight: 20,
  },
  strong: { fontWeight: '600' },
  link: { color: colors.accentText },
  code: { backgroundColor: colors.sunken, fontFamily: MONOSPACE, fontSize: 13 },
  list: { marginBottom: space.xs },
  item: { marginBottom: space.s },
  marker: { width: 24 },
  quoted: { marginBottom: 0 },
  quote: {
    marginBottom: space.m,
    padding: space.m,
    gap: space.s,
    borderLeftWidth: 3,
    borderLeftColor: colors.accent,
    backgroundColor: colors.background,
  },
});
