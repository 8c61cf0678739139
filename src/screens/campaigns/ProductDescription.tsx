import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { hasHtmlContent } from '../../components/richText/htmlToText';
import { ProductDetailRichText } from '../../components/richText/ProductDetailRichText';
import { space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';

interface Props {
  html?: string;
  /**
   * Shown if the product has no details. If you leave this out, the page has no section for the details of such a
   * product.
   */
  emptyText?: string;
}

export function ProductDescription({ html, emptyText }: Props) {
  const { width } = useScreenSize();
  const hasDetails = hasHtmlContent(html);
  if (!hasDetails && !emptyText) return null;
  return (
    <View style={styles.part}>
      <AppText kind="title" accessibilityRole="header">
        商品详情
      </AppText>
      {hasDetails ? (
        <ProductDetailRichText html={html} surface="plain" contentWidth={Math.max(280, width - 2 * space.l)} />
      ) : (
        <AppText color="textSoft">{emptyText}</AppText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ part: { gap: space.s, paddingTop: space.m } });
