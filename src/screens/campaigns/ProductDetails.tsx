import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { hasContent } from '../../components/richText/htmlToText';
import { ProductDetailRichText } from '../../components/richText/ProductDetailRichText';
import { space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

interface Props {
  html?: string;
  /** What stands there when nothing is said; without it, the part is left out. */
  otherwise?: string;
}

/** What the platform says at length about the product. */
export function ProductDetails({ html, otherwise }: Props) {
  const { width } = useScreenSize();
  const isTold = hasContent(html);
  if (!isTold && !otherwise) return null;
  return (
    <View style={styles.part}>
      <AppText kind="title" accessibilityRole="header">
        商品详情
      </AppText>
      {isTold ? (
        <ProductDetailRichText html={html} surface="plain" contentWidth={Math.max(280, width - 2 * space.l)} />
      ) : (
        <AppText color="textSoft">{otherwise}</AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ part: { gap: space.s, paddingTop: space.m } });
