import { StyleSheet, View } from 'react-native';

import type { Numeric } from '../../api/core/fields';
import { useScreenSize } from '../../hooks/useScreenSize';
import { AppText } from '../base/AppText';
import { Picture } from '../base/Picture';
import { Amount } from '../figures/Amount';
import { MIN_TOUCH_SIZE, radius, space } from '../tokens';

export interface OrderedProduct {
  name: string;
  picture?: string | null;
  /** The variant that the customer chose, such as size or taste. */
  spec?: string;
  price?: Numeric | null;
  count?: number;
}

interface Props extends OrderedProduct {
  /** Writes ¥44.00 instead of ¥44, for pages that add up the prices. */
  showCents?: boolean;
  /**
   * Shown to the right of the price, such as a stepper or a total. If it is set, even to null, the count moves next to
   * the price.
   */
  endContent?: React.ReactNode;
  /** Button next to the name, such as the one that removes the product. */
  cornerButton?: React.ReactNode;
}

/** A product in a cart or an order, with its image, price and count. */
export function ProductRow({ name, picture, spec, price, count, showCents, endContent, cornerButton }: Props) {
  const { isVeryNarrow } = useScreenSize();
  return (
    <View style={styles.goods}>
      <Picture isProduct uri={picture} style={[styles.picture, isVeryNarrow && styles.small]} />
      <View style={styles.text}>
        <View style={[styles.header, Boolean(cornerButton) && styles.besideButton]}>
          <View style={styles.text}>
            <AppText strong numberOfLines={2}>
              {name}
            </AppText>
            {spec && (
              <AppText kind="small" color="textSoft" numberOfLines={1}>
                {spec}
              </AppText>
            )}
          </View>
          {cornerButton}
        </View>
        <View style={styles.footer}>
          <View style={[styles.price, endContent === undefined && styles.apart]}>
            {price !== undefined && <Amount value={price} decimals={showCents ? 2 : 'shortest'} />}
            {count !== undefined && (
              <AppText kind="small" color="textSoft">
                ×{count}
              </AppText>
            )}
          </View>
          {endContent}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  goods: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  picture: { width: 72, height: 72, borderRadius: radius.m },
  small: { width: 44, height: 44 },
  text: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'flex-start', gap: space.s },
  besideButton: { minHeight: MIN_TOUCH_SIZE },
  // On a narrow screen, `endContent` moves to a line of its own.
  footer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    columnGap: space.s,
  },
  price: { flexGrow: 1, flexDirection: 'row', alignItems: 'baseline', gap: space.s },
  apart: { alignItems: 'center', justifyContent: 'space-between' },
});
