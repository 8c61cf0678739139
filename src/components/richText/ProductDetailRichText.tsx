import { StyleSheet, View } from 'react-native';

import { trimmed } from '../../api/core/fields';
import { space } from '../tokens';
import { RichText } from './RichText';

interface Props {
  html?: string | null;
  /** Maximum width of the images. */
  contentWidth: number;
  /** `card` adds space on three sides, `plain` only below the text. */
  surface?: 'card' | 'plain';
}

/** The description of a product or campaign, which the server sends as HTML. Renders nothing if it is empty. */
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
