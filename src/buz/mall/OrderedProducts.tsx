/*
 * Renders the products of an order as rows with dividers between them, each ending in its line
 * total if the caller asks for it. The output depends on the props alone, and the order of `lines`
 * is the order on screen.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { Amount } from '../../components/figures/Amount';
import { ProductRow } from '../../components/lists/ProductRow';
import { colors, space } from '../../components/tokens';
import { getDisplayableImageUrl } from '../../services/mall/mallImages';

/**
 * A line has no id, and two lines may share a name and differ only in `spec`, so the rows are
 * keyed by position.
 */
interface Line {
  name: string;
  image?: unknown;
  spec?: string;
  /**
   * Has to be checked for null before it is multiplied: 129 × 2 gives 258, but null × 2 would give
   * 0 and look like a free product.
   */
  price: number | null;
  quantity: number;
}

interface Props {
  lines: Line[];
  /** Whether to show price × quantity for each product. */
  showsLineTotals?: boolean;
}

/** The products of an order. Place this list inside a card. */
export const OrderedProducts = ({ lines, showsLineTotals }: Props) => (
  <View style={styles.lines}>
    {lines.map(({ name, image, spec, price, quantity }, index) => (
      <Fragment key={index}>
        {index > 0 && <View style={styles.between} />}
        <ProductRow
          name={name}
          picture={getDisplayableImageUrl(image)}
          spec={spec}
          price={price}
          count={quantity}
          endContent={showsLineTotals ? <Amount value={price === null ? null : price * quantity} /> : null}
        />
      </Fragment>
    ))}
  </View>
);

const styles = StyleSheet.create({
  lines: { gap: space.m, padding: space.l },
  between: { height: 1, backgroundColor: colors.line },
});
