import { StyleSheet, View } from 'react-native';

import { space } from '../tokens';
import { RichText, type RichTextLook } from './RichText';

interface Props {
  html?: string | null;
  /** Pictures are never wider. */
  contentWidth: number;
  /** Inside a card, or in a page that keeps its own margins. */
  surface?: 'card' | 'plain';
}

/** A description that the server wrote in HTML, in one typography whatever its author chose. */
export function ProductDetailRichText({ html, contentWidth, surface = 'card' }: Props) {
  const text = String(html ?? '').trim();
  if (!text) return null;
  return (
    <View style={surface === 'card' ? styles.card : styles.plain}>
      <RichText html={text} width={contentWidth} look={look} />
    </View>
  );
}

const HEADING = { color: '#111827', fontWeight: '700', marginTop: 12, marginBottom: 8 } as const;

/** The look that those who write the descriptions count on. */
const look: RichTextLook = StyleSheet.create({
  text: { fontSize: 15, lineHeight: 24, color: '#374151' },
  quoted: { color: '#64748b' },
  paragraph: { marginBottom: 10 },
  heading1: { ...HEADING, fontSize: 20, lineHeight: 28 },
  heading2: { ...HEADING, fontSize: 18, lineHeight: 26 },
  heading3: { ...HEADING, fontSize: 16, lineHeight: 24, marginTop: 10, marginBottom: 6 },
  strong: { color: '#111827', fontWeight: '700' },
  link: { color: '#2563eb', textDecorationLine: 'underline' },
  list: { marginVertical: 8 },
  item: { marginBottom: 6 },
  marker: { width: 20 },
  quote: { marginVertical: 8, paddingLeft: 12, borderLeftWidth: 3, borderLeftColor: '#cbd5e1' },
});

const styles = StyleSheet.create({
  card: { paddingHorizontal: space.m, paddingBottom: space.m },
  plain: { paddingBottom: space.xs },
});
