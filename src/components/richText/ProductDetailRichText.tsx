import { StyleSheet, View } from 'react-native';

import { trimmed } from '../../api/core/fields';
import { space } from '../tokens';
import { RichText } from './RichText';

interface Props {
  html?: string | null;
  /** Pictures are never wider. */
  contentWidth: number;
  /** Inside a card, or in a page that keeps its own margins. */
  surface?: 'card' | 'plain';
}

/** What the server says about a product or a campaign; nothing where it says nothing. */
export function ProductDetailRichText({ html, contentWidth, surface = 'card' }: Props) {
  const text = trimmed(html);
  if (!text) return null;
  return (
    <View style={surface === 'card' ? styles.card : styles.plain}>
      <RichText underlined html={text} width={contentWidth} textSize={15} linkColor="info" />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: space.m, paddingBottom: space.m },
  plain: { paddingBottom: space.xs },
});
